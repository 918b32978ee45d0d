#include "realtime/server/realtime_server.h"

#include <google/protobuf/stubs/common.h>

#include <algorithm>
#include <utility>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/values/guid.h"

namespace realtime {

using protocol::Entering;

namespace {

const char* Explain(RoomError error) {
  switch (error) {
    case RoomError::AlreadyActive:
      return "The player is in the room already.";
    case RoomError::NotAMember:
      return "The player has no place in the room to come back to.";
    case RoomError::StillInactive:
      return "The player has a place in the room and must rejoin.";
    case RoomError::NameTaken:
      return "There is a room of that name.";
    case RoomError::NotFound:
      return "There is no room of that name.";
    case RoomError::Closed:
      return "The room is closed.";
    case RoomError::Full:
      return "The room is full.";
    case RoomError::NoMatch:
      return "No open room matches.";
  }
  return "";
}

// Tells whether a client may send the request before it has logged in, or while it is in a room.
template <class T>
constexpr bool NeedsNoLogin = std::is_same_v<T, protocol::Ping> || std::is_same_v<T, protocol::Authenticate>;
template <class T>
constexpr bool EntersRoom = std::is_same_v<T, protocol::CreateRoom> || std::is_same_v<T, protocol::JoinRoom> ||
                            std::is_same_v<T, protocol::JoinRandomRoom>;

// Limits the length of room names, as they are saved in the records of all players in the battle.
void RequireName(const std::string& name) {
  constexpr size_t kLongestName = 64;  // bytes
  if (name.size() > kLongestName || !google::protobuf::internal::IsStructurallyValidUTF8(name))
    throw engine::InvalidOperation("No room may be called so.");
}

RoomOptions OptionsOf(const protocol::CreateRoom& request, const std::string& pluginOfNamedRooms) {
  constexpr int32_t kLongest = 60'000;  // milliseconds
  RoomOptions options = request.options;
  for (int32_t* const wish : {&options.emptyRoomTtl, &options.playerTtl}) *wish = std::clamp(*wish, 0, kLongest);
  if (request.name.empty()) return options;
  // Several players meet in a room with a name, and any of them may open it. `admits` decides who may enter, so that
  // the first one can't keep out the others.
  options.isOpen = true;
  options.maxPlayers = 0;
  if (pluginOfNamedRooms.empty()) return options;
  options.plugins = {pluginOfNamedRooms};
  options.customRoomProperties.clear();  // the referee sets them
  return options;
}

}  // namespace

class RealtimeServer::Session : public Visitor {
 public:
  Session(std::unique_ptr<Link> link, int64_t now) : link(std::move(link)), lastHeard(now) {}
  void Tell(const protocol::Notice& notice) override { link->Send(protocol::Encode(notice)); }

  std::unique_ptr<Link> link;
  std::string credential;
  int64_t lastHeard;
  bool isInLobby = false;
  bool isOver = false;
};

RealtimeServer::RealtimeServer(Settings settings) : settings(std::move(settings)) {}
RealtimeServer::~RealtimeServer() = default;

void RealtimeServer::Accept(std::unique_ptr<Link> link) {
  sessions.push_back(std::make_unique<Session>(std::move(link), now));
}

void RealtimeServer::Step(int64_t milliseconds) {
  now = milliseconds;
  for (const auto& session : sessions) Answer(*session);
  std::erase_if(sessions, [](const auto& session) { return session->isOver; });
  for (const auto& [name, room] : rooms) room->Step(now);
  std::erase_if(rooms, [](const auto& room) { return room.second->IsOver(); });
  ListRooms();
}

void RealtimeServer::Answer(Session& session) {
  const bool wasOpen = session.link->State() != LinkState::Closed;
  try {
    while (const auto frame = session.isOver ? std::nullopt : session.link->Receive()) {
      session.lastHeard = now;
      const auto request = protocol::DecodeRequest(*frame);
      if (session.room && !session.room->Allows(session.actorNr, request)) continue;
      std::visit([&](const auto& each) { Answer(session, each); }, request);
    }
  } catch (const engine::Error& error) {
    engine::LogWarning(engine::Format("Player '{0}' is sent away: {1}", session.userId, error.what()));
    End(session);
  }
  if (!wasOpen) return End(session);
  if (now - session.lastHeard <= settings.silenceAllowed) return;
  session.Tell(protocol::Goodbye{DisconnectCause::ServerTimeout, {}});
  End(session);
}

template <class Request>
void RealtimeServer::Answer(Session& session, const Request& request) {
  if (!NeedsNoLogin<Request> && session.userId.empty()) throw engine::InvalidOperation("It has not logged in.");
  if (EntersRoom<Request> && session.room) throw engine::InvalidOperation("It is in a room already.");
  On(session, request);
}

// The player's place in the room is kept for a while, since the client may have lost its connection.
void RealtimeServer::End(Session& session) {
  if (std::exchange(session.isOver, true)) return;
  if (session.room) session.room->Leave(session, true);
}

void RealtimeServer::HangUp(const std::string& userId, DisconnectCause cause) {
  for (const auto& session : sessions) {
    if (session->isOver || session->userId != userId) continue;
    session->Tell(protocol::Goodbye{cause, {}});
    End(*session);
  }
}

ServerRoom* RealtimeServer::FindRoom(const std::string& name) {
  const auto found = rooms.find(name);
  return found == rooms.end() ? nullptr : found->second.get();
}

void RealtimeServer::On(Session& session, const protocol::Ping&) {
  session.Tell(protocol::Clock{static_cast<int32_t>(now), PlayerCount()});
}

void RealtimeServer::On(Session& session, const protocol::Authenticate& request) {
  if (!session.userId.empty()) throw engine::InvalidOperation("It has logged in already.");
  const auto login = settings.authenticate(request.credential);
  if (login.refusal != DisconnectCause::None) {
    session.Tell(protocol::Goodbye{login.refusal, login.message});
    return End(session);
  }
  // The new client may take the old one's place in a battle. Connections of one client may arrive in the wrong order;
  // the client then connects again.
  const bool isSameClient =
      std::ranges::any_of(sessions, [&](const auto& each) { return each->credential == request.credential; });
  HangUp(login.userId, isSameClient ? DisconnectCause::ServerTimeout : DisconnectCause::TakenOver);
  session.userId = login.userId;
  session.credential = request.credential;
  session.link->Keep();
  session.Tell(protocol::Clock{static_cast<int32_t>(now), PlayerCount()});
  session.Tell(protocol::Ready{});
}

void RealtimeServer::On(Session& session, const protocol::CreateRoom& request) {
  auto* const existing = FindRoom(request.name);
  if (existing && request.joinIfExists) {
    return Enter(session, *existing, Entering::Join, false, request.playerProperties);
  }
  if (existing) return Refuse(session, Entering::Create, RoomError::NameTaken);
  if (!settings.admits(session.userId, request.name))
    return Refuse(session, request.joinIfExists ? Entering::Join : Entering::Create, RoomError::Closed);
  RequireName(request.name);
  const auto name = request.name.empty() ? engine::Guid::New().ToString() : request.name;
  auto& room = OpenRoom(name, OptionsOf(request, settings.pluginOfNamedRooms));
  GiveUpOtherRooms(session.userId, &room);
  room.Enter(session, request.playerProperties, true);
}

// A player can be in one battle only. Entering another room gives up the place that was kept after a lost connection.
void RealtimeServer::GiveUpOtherRooms(const std::string& userId, const ServerRoom* entered) {
  for (const auto& [name, room] : rooms)
    if (room.get() != entered) room->GiveUpPlace(userId);
}

// If the service has room plug-ins, every room needs one: without a referee, players could pose as it.
ServerRoom& RealtimeServer::OpenRoom(const std::string& name, const RoomOptions& options) {
  const auto rules = std::ranges::find_if(
      plugins, [&options](const auto& plugin) { return std::ranges::count(options.plugins, plugin.first) > 0; });
  if (rules == plugins.end() && !plugins.empty()) throw engine::InvalidOperation("There are no such rules for a room.");
  auto& room = *(rooms[name] = std::make_unique<ServerRoom>(name, options, settings.placeKeptFor, now));
  if (rules != plugins.end()) room.SetPlugin(rules->second(room));
  room.Step(now);
  return room;
}

void RealtimeServer::On(Session& session, const protocol::JoinRoom& request) {
  if (auto* const room = FindRoom(request.name)) {
    return Enter(session, *room, Entering::Join, request.rejoin, request.playerProperties);
  }
  Refuse(session, Entering::Join, RoomError::NotFound);
}

void RealtimeServer::On(Session& session, const protocol::JoinRandomRoom& request) {
  for (const auto& [name, room] : rooms) {
    const bool isWaiting = !plugins.empty() && !room->KeepsPlaces();  // has no battle to join
    if (!room->IsListed() || isWaiting || !room->Matches(request.expectedProperties)) continue;
    if (ReasonToRefuse(session, *room, false)) continue;
    return Enter(session, *room, Entering::JoinRandom, false, request.playerProperties);
  }
  Refuse(session, Entering::JoinRandom, RoomError::NoMatch);
}

std::optional<RoomError> RealtimeServer::ReasonToRefuse(const Session& session, const ServerRoom& room,
                                                        bool rejoin) const {
  if (!rejoin && !settings.admits(session.userId, room.State().name)) return RoomError::Closed;
  return room.ReasonToRefuse(session.userId, rejoin);
}

void RealtimeServer::Enter(Session& session, ServerRoom& room, Entering way, bool rejoin, const Table& properties) {
  if (const auto refusal = ReasonToRefuse(session, room, rejoin)) return Refuse(session, way, *refusal);
  GiveUpOtherRooms(session.userId, &room);
  room.Enter(session, properties, false);
}

void RealtimeServer::Refuse(Session& session, Entering way, RoomError error) {
  session.Tell(protocol::EnteringFailed{way, error, Explain(error)});
  session.Tell(protocol::Ready{});
}

void RealtimeServer::On(Session& session, const protocol::LeaveRoom& request) {
  if (session.room) session.room->Leave(session, request.becomeInactive);
  session.Tell(protocol::LeftRoom{});
  session.Tell(protocol::Ready{});
}

void RealtimeServer::On(Session& session, const protocol::VisitLobby& request) {
  session.isInLobby = request.enter;
  session.Tell(protocol::LobbyVisited{request.enter});
  if (request.enter) session.Tell(protocol::RoomList{listed});
}

void RealtimeServer::On(Session& session, const protocol::SetProperties& request) {
  if (session.room) session.room->Change(session, request);
}

void RealtimeServer::On(Session& session, const protocol::SetRoomAccess& request) {
  if (session.room) session.room->Change(request);
}

void RealtimeServer::On(Session& session, const protocol::RaiseEvent& request) {
  if (session.room) session.room->Raise(session, request);
}

void RealtimeServer::On(Session& session, const protocol::RemovePlayer& request) {
  if (session.room) session.room->Remove(request.actorNr);
}

void RealtimeServer::ListRooms() {
  std::vector<RoomInfo> list;
  for (const auto& [name, room] : rooms) {
    if (room->IsListed()) list.push_back(room->Info());
  }
  if (list == listed) return;
  listed = std::move(list);
  for (const auto& session : sessions) {
    if (session->isInLobby) session->Tell(protocol::RoomList{listed});
  }
}

}  // namespace realtime
