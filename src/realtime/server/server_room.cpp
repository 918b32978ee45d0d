#include "realtime/server/server_room.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "realtime/events/message_protocol.h"

namespace realtime {
namespace {

// Limits the size of properties, as the room keeps them and sends them to everyone who enters.
template <class T>
T WithinLimit(T value) {
  constexpr size_t kMost = 4 << 10;  // bytes
  MessageWriter writer;
  writer.Write(value);
  if (writer.Take().size() > kMost) throw engine::InvalidOperation("The properties are too large.");
  return value;
}

// The rights of a player in a room with a referee: the only place that lists them. There is no rule for all other
// requests, so a new one doesn't compile without its line.
struct Rights {
  const RoomPlugin& referee;
  int32_t actorNr;

  bool Leads() const { return referee.Leads(actorNr); }
  bool HasBattle() const { return referee.KeepsPlaces(); }

  bool operator()(const protocol::RemovePlayer&) const { return Leads() && !HasBattle(); }
  // Any member may open the room again after a failed start, as the leader may be gone.
  bool operator()(const protocol::SetRoomAccess& request) const { return Leads() || (request.isOpen && !HasBattle()); }
  bool operator()(const protocol::SetProperties& request) const { return !request.ofRoom; }  // the referee sets those
  bool operator()(const protocol::RaiseEvent&) const { return true; }  // the referee decides, event by event

  // These concern only the player.
  bool operator()(const protocol::Ping&) const { return true; }
  bool operator()(const protocol::Authenticate&) const { return true; }
  bool operator()(const protocol::CreateRoom&) const { return true; }
  bool operator()(const protocol::JoinRoom&) const { return true; }
  bool operator()(const protocol::JoinRandomRoom&) const { return true; }
  bool operator()(const protocol::LeaveRoom&) const { return true; }
  bool operator()(const protocol::VisitLobby&) const { return true; }
};

Table Changed(Table table, const Table& changes) {
  ApplyChanges(table, changes);
  return WithinLimit(std::move(table));
}

}  // namespace

ServerRoom::ServerRoom(std::string name, const RoomOptions& options, int32_t placeKeptFor, int64_t createdAt)
    : state{.name = std::move(name),
            .isVisible = options.isVisible,
            .isOpen = options.isOpen,
            .maxPlayers = options.maxPlayers,
            .properties = WithinLimit(options.customRoomProperties)},
      options(options),
      placeKeptFor(placeKeptFor),
      emptySince(createdAt) {
  WithinLimit(options.customRoomPropertiesForLobby);
}

RoomInfo ServerRoom::Info() const {
  RoomInfo info{state.name, state.isOpen, state.maxPlayers, static_cast<uint8_t>(state.players.size()), {}};
  for (const auto& key : options.customRoomPropertiesForLobby) {
    if (const auto found = state.properties.find(key); found != state.properties.end()) info.properties.insert(*found);
  }
  return info;
}

bool ServerRoom::Matches(const Table& expected) const {
  return std::ranges::all_of(expected, [this](const auto& wanted) {
    const auto found = state.properties.find(wanted.first);
    return found != state.properties.end() && found->second == wanted.second;
  });
}

std::optional<RoomError> ServerRoom::ReasonToRefuse(const std::string& userId, bool rejoin) const {
  const auto member = std::ranges::find(state.players, userId, &Player::userId);
  const bool isMember = member != state.players.end();
  if (rejoin) return isMember ? std::optional<RoomError>() : RoomError::NotAMember;
  if (isMember) return member->isInactive ? RoomError::StillInactive : RoomError::AlreadyActive;
  if (!state.isOpen) return RoomError::Closed;
  if (state.maxPlayers > 0 && state.players.size() >= state.maxPlayers) return RoomError::Full;
  return {};
}

Player* ServerRoom::FindUser(const std::string& userId) {
  const auto found = std::ranges::find(state.players, userId, &Player::userId);
  return found == state.players.end() ? nullptr : &*found;
}

bool ServerRoom::Allows(int32_t actorNr, const protocol::Request& request) const {
  return !plugin || std::visit(Rights{*plugin, actorNr}, request);
}

void ServerRoom::Enter(Visitor& visitor, Table properties, bool isNew) {
  if (plugin) plugin->Correct(visitor.userId, properties);
  auto* player = FindUser(visitor.userId);
  auto known = Changed(player ? player->properties : Table(), properties);
  if (player) {
    // A returning player takes over its place, even if the old connection isn't recognised as dead yet.
    if (auto* old = std::exchange(places[player->actorNr].visitor, nullptr)) old->room = nullptr;
  } else {
    player = &state.players.emplace_back(Player{.actorNr = ++lastActorNr, .userId = visitor.userId});
  }
  player->isInactive = false;
  player->properties = std::move(known);
  places[player->actorNr].visitor = &visitor;
  visitor.room = this;
  visitor.actorNr = player->actorNr;

  const auto entered = *player;
  TellAll(protocol::PlayerEntered{entered}, entered.actorNr);
  ElectMaster();
  visitor.Tell(protocol::EnteredRoom{state, entered.actorNr, isNew});
  if (plugin) plugin->OnEntered(entered.actorNr);
}

void ServerRoom::Leave(Visitor& visitor, bool keepPlace) {
  const auto actorNr = visitor.actorNr;
  visitor.room = nullptr;
  places[actorNr] = {nullptr, now};
  FindUser(visitor.userId)->isInactive = true;
  if (!keepPlace) return Vacate(actorNr);
  TellAll(protocol::PlayerLeft{actorNr, true});
  ElectMaster();
  if (plugin) plugin->OnLeft(actorNr);
}

void ServerRoom::GiveUpPlace(const std::string& userId) {
  const auto* const player = FindUser(userId);
  if (player && player->isInactive) Vacate(player->actorNr);
}

int64_t ServerRoom::PlaceKeptFor() const {
  const bool isLobby = options.playerTtl > 0 && !KeepsPlaces();
  return isLobby ? options.playerTtl : placeKeptFor;
}

void ServerRoom::Vacate(int32_t actorNr) {
  places.erase(actorNr);
  std::erase_if(state.players, [actorNr](const Player& player) { return player.actorNr == actorNr; });
  if (state.players.empty()) emptySince = now;
  TellAll(protocol::PlayerLeft{actorNr, false});
  ElectMaster();
  if (plugin) plugin->OnLeft(actorNr);
}

void ServerRoom::Remove(int32_t actorNr) {
  const auto place = places.find(actorNr);
  if (place == places.end()) return;
  auto* visitor = place->second.visitor;
  if (!visitor) return Vacate(actorNr);
  Leave(*visitor, false);
  visitor->Tell(protocol::LeftRoom{});
  visitor->Tell(protocol::Ready{});
}

// The player with the lowest actor number who has a connected client becomes master; 0 if there is none.
void ServerRoom::ElectMaster() {
  int32_t master = 0;
  for (const auto& player : state.players) {
    if (CanLead(player) && (master == 0 || player.actorNr < master)) master = player.actorNr;
  }
  const bool isSwitch = state.masterClientId != 0 && master != 0 && master != state.masterClientId;
  state.masterClientId = master;
  if (isSwitch) TellAll(protocol::MasterClientSwitched{master});
}

// An inactive place always belongs to a client: players of the server leave without keeping theirs.
bool ServerRoom::HasClient(int32_t actorNr) const {
  const auto place = places.find(actorNr);
  return place != places.end() && (!place->second.visitor || place->second.visitor->HasClient());
}

bool ServerRoom::HasClients() const {
  return std::ranges::any_of(state.players, [this](const Player& player) { return HasClient(player.actorNr); });
}

bool ServerRoom::CanLead(const Player& player) const {
  const auto place = places.find(player.actorNr);
  return place != places.end() && place->second.visitor && place->second.visitor->HasClient();
}

void ServerRoom::Change(const Visitor& visitor, const protocol::SetProperties& request) {
  const auto actorNr = request.ofRoom ? 0 : visitor.actorNr;
  auto& properties = request.ofRoom ? state.properties : FindUser(visitor.userId)->properties;
  Table changes = request.changes;
  if (plugin && !request.ofRoom) plugin->Correct(visitor.userId, changes);
  properties = Changed(properties, changes);
  TellAll(protocol::PropertiesChanged{actorNr, changes});
  if (plugin) plugin->OnPropertiesChanged(actorNr, changes);
}

void ServerRoom::Change(const protocol::SetRoomAccess& request) {
  state.isOpen = request.isOpen;
  state.isVisible = request.isVisible;
  options.customRoomPropertiesForLobby = WithinLimit(request.propertiesForLobby);
  TellAll(protocol::RoomAccessChanged{state.isOpen, state.isVisible});
}

bool ServerRoom::IsReceiver(int32_t actorNr, const protocol::RaiseEvent& event, int32_t sender) const {
  using protocol::Receivers;
  // Clients take a player's event for the answer to their own input.
  if (plugin) return actorNr == sender;
  if (!event.targetActors.empty()) return std::ranges::count(event.targetActors, actorNr) > 0;
  if (event.receivers == Receivers::Others) return actorNr != sender;
  if (event.receivers == Receivers::MasterClient) return actorNr == state.masterClientId;
  return event.receivers == Receivers::All;
}

void ServerRoom::Raise(const Visitor& visitor, const protocol::RaiseEvent& event) {
  const auto code = static_cast<EvCode>(event.code);
  if (IsServerEvent(code)) {
    return engine::LogWarning(engine::Format("Player {0} raised the server's event {1} in the room {2}; dropped.",
                                             visitor.userId, engine::EnumName(code), state.name));
  }
  if (plugin && plugin->OnEvent(visitor.actorNr, code, event.content)) return;

  const protocol::Notice raised = protocol::EventRaised{event.code, event.content, visitor.actorNr};
  for (const auto& [actorNr, place] : places) {
    if (place.visitor && IsReceiver(actorNr, event, visitor.actorNr)) place.visitor->Tell(raised);
  }
}

void ServerRoom::Raise(EvCode code, Content content, const std::vector<int32_t>& to, int32_t sender) {
  const protocol::Notice raised = protocol::EventRaised{static_cast<uint8_t>(code), std::move(content), sender};
  for (const auto& [actorNr, place] : places) {
    if (place.visitor && (to.empty() || std::ranges::count(to, actorNr) > 0)) place.visitor->Tell(raised);
  }
}

void ServerRoom::SetProperties(const Table& changes) {
  ApplyChanges(state.properties, changes);
  TellAll(protocol::PropertiesChanged{0, changes});
}

void ServerRoom::TellAll(const protocol::Notice& notice, int32_t except) const {
  for (const auto& [actorNr, place] : places) {
    if (place.visitor && actorNr != except) place.visitor->Tell(notice);
  }
}

void ServerRoom::Step(int64_t milliseconds) {
  now = milliseconds;
  std::vector<int32_t> expired;
  for (const auto& [actorNr, place] : places) {
    if (!place.visitor && now >= place.leftAt + PlaceKeptFor()) expired.push_back(actorNr);
  }
  for (const auto actorNr : expired) Vacate(actorNr);
  if (plugin) plugin->OnStep(now);
}

}  // namespace realtime
