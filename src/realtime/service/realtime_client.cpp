/*
 * Runs the connection to the realtime service as a state machine that is driven once a frame. Pump
 * calls Listen, which follows the link, decodes each received frame and passes it to the matching
 * On overload; these update the room, the local player and the clock and then emit events.
 * Requests check the state first and return false if it doesn't allow them. A lost or ended
 * connection goes through End, which lets observers reconnect from inside the event.
 */
#include "realtime/service/realtime_client.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/elapsed_time.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"
#include "engine/text/names.h"

namespace realtime {
namespace {

constexpr uint16_t MasterServerUdpPort = 5055;
constexpr uint16_t MasterServerTcpPort = 4530;
constexpr double SecondsBetweenPings = 1;

RealtimeClient* current = nullptr;

// Frame time, so that a stall of the client doesn't count as silence of the service.
double Now() { return engine::FrameLoop::Current().Time().unscaled; }

}  // namespace

RealtimeClient::RealtimeClient(Settings settings) : settings(std::move(settings)) {
  // Further clients leave the pointer alone, so static callers keep reaching the first one.
  if (!current) current = this;
  pump = engine::FrameLoop::Current().Every(engine::Phase::Input, [this] { Pump(); });
}

RealtimeClient::~RealtimeClient() {
  // The callback captures this, so it must stop before the members are destroyed.
  pump.Dispose();
  if (current == this) current = nullptr;
}

bool RealtimeClient::Exists() { return current != nullptr; }

RealtimeClient& RealtimeClient::Current() {
  if (!current) throw engine::InvalidOperation("There is no realtime client yet; the app makes it when it starts.");
  return *current;
}

bool RealtimeClient::ConnectToMaster() {
  // Credentials must be set beforehand, and a running connection must have ended, not just have
  // been asked to end.
  if (state != ClientState::Disconnected || !credential) return false;
  const auto port = protocol == TransportProtocol::Udp ? MasterServerUdpPort : MasterServerTcpPort;
  link = settings.openLink({settings.masterServer(), port, protocol});
  if (!link) return false;
  state = ClientState::Connecting;
  // End skips its cleanup if an observer reconnects during the disconnected event, so the old room
  // and the flag have to be cleared here as well.
  room.reset();
  isDisconnecting = false;
  // Silence is measured from this moment. Without it, the time spent disconnected would count and
  // could end the new connection at once.
  heardAt = pingAt = Now();
  askedAt.reset();
  // The clock of the last connection mustn't hold back the new one.
  timestampFloor.reset();
  refusal.reset();
  return true;
}

// Only sets a flag; the next Pump ends the connection. So the link stays valid if a handler calls
// this while Listen is still reading from it.
void RealtimeClient::Disconnect() { isDisconnecting = state != ClientState::Disconnected; }

void RealtimeClient::Pump() {
  if (state == ClientState::Disconnected) return;
  // Report the lost connection last, as observers may reconnect at once.
  if (const auto cause = isDisconnecting ? DisconnectCause::ClientRequest : Listen(); cause != DisconnectCause::None) {
    End(cause);
  }
}

// Handles the received messages. Returns the reason if the connection has ended.
DisconnectCause RealtimeClient::Listen() {
  // Read before the messages are taken out, so that a closed link is reported only after its last
  // frames. A Goodbye among them then supplies the cause instead of the general ones below.
  const auto line = link->State();
  if (state == ClientState::Connecting && line == LinkState::Open) {
    state = ClientState::Authenticating;
    isInitialConnect = false;
    askedAt = Now();  // the service sends its clock without a request
    Send(protocol::Authenticate{settings.applicationId, settings.applicationVersion, *credential});
    connectionEvent.connectedToMultiplay.OnNext({});
  }
  while (const auto frame = link->Receive()) {
    heardAt = Now();
    const auto notice = protocol::DecodeNotice(*frame);
    // Ends the loop at once; frames behind a Goodbye aren't handled.
    if (const auto* goodbye = std::get_if<protocol::Goodbye>(&notice)) return Goodbye(*goodbye);
    try {
      std::visit([this](const auto& told) { On(told); }, notice);
    } catch (...) {
      engine::LogException(std::current_exception());  // a failed handler mustn't affect the other messages
    }
  }
  if (line == LinkState::Closed) {
    return state == ClientState::Connecting ? DisconnectCause::ConnectionLost : DisconnectCause::ServerTimeout;
  }
  // Times are in seconds and the limit in milliseconds: 10.5 seconds of silence give 10500, more
  // than the default of 10000. This also ends an attempt to connect whose link never opens.
  if ((Now() - heardAt) * 1000 > disconnectTimeout) return DisconnectCause::ClientTimeout;
  if (line == LinkState::Open && Now() - pingAt >= SecondsBetweenPings) {
    pingAt = Now();
    // Keeps the time of the oldest ping without an answer. With pings at 10 and 11 and the first
    // answer at 11.2, the round trip is 1200 ms, not 200.
    if (!askedAt) askedAt = pingAt;
    Send(protocol::Ping{});
  }
  return DisconnectCause::None;
}

void RealtimeClient::Send(const protocol::Request& request) { link->Send(protocol::Encode(request)); }

// The link and the state are cleared before the event, so that an observer can call
// ConnectToMaster in it. The room and isDisconnecting are cleared after it, so that observers can
// still see which room was lost and whether the client itself ended the connection.
void RealtimeClient::End(DisconnectCause cause) {
  link.reset();
  state = ClientState::Disconnected;
  isInLobby = false;
  connectionEvent.disconnected.OnNext(cause);
  // The flag and the room now belong to the new connection, which has already reset them.
  if (state != ClientState::Disconnected) return;  // an observer has already reconnected
  isDisconnecting = false;
  room.reset();
}

int32_t RealtimeClient::ServerTimestamp() const {
  // During a longer stall the service may have stood still, too, such as after Ctrl+Z in a terminal that runs both.
  constexpr double kLongestEstimate = 3;
  const double passed = std::min(engine::ElapsedSeconds() - timestampAt, kLongestEstimate);
  // Adds the time since the last clock message: 5000 received 0.25 seconds ago gives 5250. The sum
  // is made in 64 bits and then cut to 32, so it wraps around like the service's clock instead of
  // overflowing.
  const auto estimate = static_cast<int32_t>(timestamp + static_cast<int64_t>(passed * 1000));
  // The sign of the 32-bit difference gives the order even across the wrap: an estimate of
  // -2147483000 counts as 1296 ms after a floor of 2147483000. A plain comparison would hold the
  // clock at the floor.
  const bool isBehind = timestampFloor && static_cast<int32_t>(int64_t{estimate} - *timestampFloor) < 0;
  return isBehind ? *timestampFloor : estimate;
}

// ---- requests

bool RealtimeClient::VisitLobby(bool enter) {
  if (state != ClientState::Ready) return false;
  Send(protocol::VisitLobby{enter});
  return true;
}

bool RealtimeClient::Enter(const protocol::Request& request) {
  // Leaving Ready at once makes a second request fail until the service has answered the first.
  if (state != ClientState::Ready) return false;
  state = ClientState::Entering;
  // The request carries all current properties, so only changes made after this point need to be
  // sent later.
  changesOnTheWay.clear();
  Send(request);
  return true;
}

bool RealtimeClient::CreateRoom(const std::string& name, const RoomOptions& options, bool joinIfExists) {
  return Enter(protocol::CreateRoom{name, options, joinIfExists, localPlayer.properties});
}

bool RealtimeClient::JoinRoom(const std::string& name, bool rejoin) {
  return Enter(protocol::JoinRoom{name, rejoin, localPlayer.properties});
}

bool RealtimeClient::JoinRandomRoom(const Table& expectedProperties) {
  return Enter(protocol::JoinRandomRoom{expectedProperties, localPlayer.properties});
}

bool RealtimeClient::LeaveRoom(bool becomeInactive) {
  if (!InRoom()) return false;
  // From here on InRoom is false and room requests are refused, although CurrentRoom stays set
  // until LeftRoom arrives.
  state = ClientState::Leaving;
  Send(protocol::LeaveRoom{becomeInactive});
  return true;
}

bool RealtimeClient::RemovePlayer(int32_t actorNr) {
  if (!IsMasterClient()) return false;
  Send(protocol::RemovePlayer{actorNr});
  return true;
}

void RealtimeClient::SetLocalProperties(const Table& changes) {
  // The local copy changes at once in every state. In a room the changes are also sent, and while
  // entering they are collected for On(EnteredRoom). Otherwise they travel with the next request
  // to enter a room.
  ApplyChanges(localPlayer.properties, changes);
  if (state == ClientState::Entering) ApplyChanges(changesOnTheWay, changes);
  if (InRoom()) Send(protocol::SetProperties{false, changes});
}

bool RealtimeClient::SetRoomProperties(const Table& changes) {
  if (!InRoom()) return false;
  Send(protocol::SetProperties{true, changes});
  return true;
}

bool RealtimeClient::SetRoomOptions(const RoomOptions& options) {
  if (!InRoom()) return false;
  // Send the properties first, so that other players don't find the open room by its old ones.
  if (!options.customRoomProperties.empty()) SetRoomProperties(options.customRoomProperties);
  Send(protocol::SetRoomAccess{options.isOpen, options.isVisible, options.customRoomPropertiesForLobby});
  return true;
}

bool RealtimeClient::RaiseEvent(EvCode code, Content content, protocol::Receivers receivers,
                                std::vector<int32_t> targetActors) {
  if (!InRoom()) return false;
  Send(protocol::RaiseEvent{static_cast<uint8_t>(code), std::move(content), receivers, std::move(targetActors)});
  return true;
}

// ---- notices

void RealtimeClient::On(const protocol::Clock& notice) {
  // Must come before the new timestamp is stored, as it takes the estimate from the old one. If
  // players last saw 5250 and the service now says 5100, the clock stands at 5250 for 150 ms
  // instead of stepping back.
  timestampFloor = timestampFloor ? ServerTimestamp() : notice.timestamp;
  timestamp = notice.timestamp;
  timestampAt = engine::ElapsedSeconds();
  if (const auto asked = std::exchange(askedAt, std::nullopt)) roundTripTime = (Now() - *asked) * 1000;
  playerCount = notice.playerCount;
}

void RealtimeClient::On(const protocol::Ready&) {
  // Set before the events, so that an observer of either one can enter a room immediately.
  state = ClientState::Ready;
  connectionEvent.connectedToMaster.OnNext({});
  if (const auto refused = std::exchange(refusal, std::nullopt)) TellRefusal(*refused);
}

DisconnectCause RealtimeClient::Goodbye(const protocol::Goodbye& notice) {
  if (notice.cause == DisconnectCause::InvalidAuthentication) {
    engine::LogError("CustomAuthenticationFailed " + notice.message);
    // Observers learn this before the disconnected event, which Pump causes after the return.
    connectionEvent.customAuthenticationFailed.OnNext(notice.message);
  }
  return notice.cause;
}

void RealtimeClient::On(const protocol::EnteredRoom& notice) {
  state = ClientState::InRoom;
  isInLobby = false;
  room = notice.room;
  localPlayer.actorNr = notice.actorNr;
  // Rejoining players take over the properties that the room has kept, as their client may have restarted.
  const auto self = std::ranges::find(room->players, notice.actorNr, &Player::actorNr);
  if (self != room->players.end()) localPlayer.properties = self->properties;
  // The room's copy was made before the changes that arrived while entering, so they are applied
  // on top and then sent. Otherwise a state set during the join would be lost.
  ApplyChanges(localPlayer.properties, changesOnTheWay);
  if (!changesOnTheWay.empty()) Send(protocol::SetProperties{false, std::exchange(changesOnTheWay, {})});
  if (notice.isNew) roomEvent.createdRoom.OnNext({});
  roomEvent.joinedRoom.OnNext({});
}

// Reported with the Ready message that follows, so that observers can send the next request at once.
void RealtimeClient::On(const protocol::EnteringFailed& notice) { refusal = notice; }

void RealtimeClient::TellRefusal(const protocol::EnteringFailed& notice) {
  const CodeAndMsg why{static_cast<int16_t>(notice.code), notice.message};
  switch (notice.way) {
    case protocol::Entering::Create:
      return roomEvent.createRoomFailed.OnNext(why);
    case protocol::Entering::Join:
      return roomEvent.joinRoomFailed.OnNext(why);
    case protocol::Entering::JoinRandom:
      return roomEvent.randomJoinFailed.OnNext(why);
  }
}

void RealtimeClient::On(const protocol::LeftRoom&) {
  state = ClientState::Leaving;  // also when another player removed this one
  // Cleared before the event, so observers of leftRoom find no current room. The next room can be
  // entered only after the Ready message.
  room.reset();
  roomEvent.leftRoom.OnNext({});
}

void RealtimeClient::On(const protocol::LobbyVisited& notice) {
  isInLobby = notice.inside;
  (notice.inside ? lobbyEvent.joinedLobby : lobbyEvent.leftLobby).OnNext({});
}

void RealtimeClient::On(const protocol::RoomList& notice) { lobbyEvent.receivedRoomListUpdate.OnNext(notice.rooms); }

void RealtimeClient::On(const protocol::PropertiesChanged& notice) {
  if (!room) return;
  if (notice.actorNr == 0) {
    ApplyChanges(room->properties, notice.changes);
    return roomEvent.roomPropertiesUpdate.OnNext(notice.changes);
  }
  const auto player = std::ranges::find(room->players, notice.actorNr, &Player::actorNr);
  if (player == room->players.end()) return;
  // Changes the member's entry in the room only. The separate localPlayer.properties is kept up by
  // SetLocalProperties and On(EnteredRoom), even if the notice concerns this client.
  ApplyChanges(player->properties, notice.changes);
  roomEvent.playerPropertiesUpdate.OnNext({*player, notice.changes});
}

void RealtimeClient::On(const protocol::RoomAccessChanged& notice) {
  if (!room) return;
  room->isOpen = notice.isOpen;
  room->isVisible = notice.isVisible;
}

void RealtimeClient::On(const protocol::PlayerEntered& notice) {
  if (!room) return;
  // An inactive player who returns is still in the list under the same actor number. Removing that
  // entry first prevents a duplicate.
  std::erase_if(room->players, [&](const Player& old) { return old.actorNr == notice.player.actorNr; });
  room->players.push_back(notice.player);
  roomEvent.playerEnteredRoom.OnNext(notice.player);
}

void RealtimeClient::On(const protocol::PlayerLeft& notice) {
  if (!room) return;
  const auto player = std::ranges::find(room->players, notice.actorNr, &Player::actorNr);
  if (player == room->players.end()) return;
  player->isInactive = notice.isInactive;
  // Copied before the erase, which invalidates the iterator. Observers also get the new
  // isInactive, which tells them whether the player still has an entry.
  const auto left = *player;
  if (!notice.isInactive) room->players.erase(player);
  roomEvent.playerLeftRoom.OnNext(left);
}

void RealtimeClient::On(const protocol::MasterClientSwitched& notice) {
  if (!room) return;
  room->masterClientId = notice.actorNr;
  // The id is stored even if the list has no such player, but then no event follows. Observers get
  // a copy, so changes to the list don't affect it.
  if (const auto* master = room->FindPlayer(notice.actorNr)) roomEvent.masterClientSwitched.OnNext(Player(*master));
}

void RealtimeClient::On(const protocol::EventRaised& notice) {
  constexpr uint8_t lastOfTheGame = 199;
  if (notice.code > lastOfTheGame) return;
  if (IsForged(notice)) {
    return engine::LogWarning(engine::Format("Player {0} of the room posed as the server with the event {1}; dropped.",
                                             notice.senderId, engine::EnumName(static_cast<EvCode>(notice.code))));
  }
  events.OnNext({static_cast<EvCode>(notice.code), notice.content, notice.senderId});
}

// Tells whether a player has raised an event that only the battle server may raise. The server may name the acting
// player as the sender, except for rewards and forced restarts.
bool RealtimeClient::IsForged(const protocol::EventRaised& event) const {
  // For example, an AppError from actor 3 is dropped at actor 2, while one with sender 0 or 2
  // passes.
  if (event.senderId == 0 || event.senderId == localPlayer.actorNr) return false;
  const auto code = static_cast<EvCode>(event.code);
  return code == EvCode::BattleContinue || code == EvCode::AppError;
}

}  // namespace realtime
