/*
 * Turns the requests to enter or leave a room into tasks that end with a result. Such a request
 * gives Ask a stream of the events that can end it and a function that sends it, and the client's
 * events then decide between success and failure. The ways into a room share Outcome and differ in
 * the failure event they watch. Entering afresh first clears the battle wave, while a rejoin
 * leaves it alone. Wrong use, such as creating a room while in one, throws instead of giving a
 * failed result.
 */
#include "realtime/service/room_operations.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "realtime/service/ask.h"
#include "realtime/service/connection.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"

namespace realtime {
namespace {

using Result = engine::Task<RoomResult>;

RealtimeClient& Client() { return RealtimeClient::Current(); }

// Clears the wave of the previous battle: otherwise the server would start the next one while this client still loads.
void ForgetLastBattle() { PlayerProperty::Clear().Set(PropertyDefinition::KeyBattleWave, {}).Send(); }

// Emits success when the client has entered a room, and failure if it is refused or loses the connection.
rx::Observable<RoomResult> Outcome(const Notices<rx::Unit>& entered, const Notices<CodeAndMsg>& failed) {
  // The disconnect is merged in so that the request also ends when the connection goes, not just
  // on one of the two room events.
  return entered.Observe()
      .Select([](rx::Unit) { return RoomResult::Success(); })
      .Merge(failed.Observe().Select([](const CodeAndMsg& why) { return RoomResult::Fail(why); }))
      .Merge(
          Connection::ObserveDisconnected(true).Select([](DisconnectCause cause) { return RoomResult::Fail(cause); }));
}

Result CreateRoom(const std::string& name, const RoomOptions& options, bool joinIfExists) {
  if (Client().InRoom()) {
    throw engine::InvalidOperation("Already in a room. " + Client().CurrentRoom()->name + ".");
  }
  // Comes after the check, so that a refused call leaves the player's wave untouched.
  ForgetLastBattle();
  const auto& events = Client().roomEvent;
  // With `joinIfExists` a refusal is awaited as a failed join, otherwise as a failed creation. The
  // event must match the kind of request, or the refusal would go unnoticed here.
  return Ask<RoomResult>(
      Outcome(events.joinedRoom, joinIfExists ? events.joinRoomFailed : events.createRoomFailed),
      [=] { return Client().CreateRoom(name, options, joinIfExists); }, "Failed to create the room.");
}

Result JoinRoom(const std::string& name, bool rejoin) {
  if (name.empty()) throw engine::ArgumentError("Room name is null or empty.", "roomName");
  // A rejoin returns to a place that the player already has, perhaps in a running battle, so the
  // wave is kept.
  if (!rejoin) ForgetLastBattle();
  const auto& events = Client().roomEvent;
  // The lambda copies `name`, so sending doesn't depend on the caller's string.
  return Ask<RoomResult>(
      Outcome(events.joinedRoom, events.joinRoomFailed), [=] { return Client().JoinRoom(name, rejoin); },
      "Failed to join the room. " + name);
}

}  // namespace

RoomOptions RoomCreate::GetDefaultRoomOptions() { return {.maxPlayers = MaxPlayers, .plugins = {"BattlePlugin"}}; }

RoomOptions RoomCreate::GetBackgroundRoomOptions() {
  return {.isVisible = false, .isOpen = false, .maxPlayers = 1, .plugins = {"BattleBackgroundPlugin"}};
}

RoomOptions RoomCreate::GetLobbyRoomOptions(uint8_t maxPlayers) {
  auto options = GetDefaultRoomOptions();
  options.maxPlayers = maxPlayers;
  options.isVisible = false;
  // One millisecond is the shortest time that can be asked for, as 0 would select the service's
  // default.
  options.playerTtl = 1;
  return options;
}

Result RoomCreate::Create(const std::string& roomName, const RoomOptions& options) {
  return CreateRoom(roomName, options, false);
}
Result RoomCreate::JoinOrCreate(const std::string& roomName, const RoomOptions& options) {
  return CreateRoom(roomName, options, true);
}

Result RoomJoin::Join(const std::string& roomName) { return JoinRoom(roomName, false); }
Result RoomJoin::ReJoin(const std::string& roomName) { return JoinRoom(roomName, true); }

// The name is taken by value because the coroutine needs it again after the first wait, when a
// caller's temporary could be gone.
Result RoomJoin::JoinOrReJoin(std::string roomName) {
  const auto result = co_await Join(roomName);
  // Only code 32749 leads to the second attempt. A success carries code 0, and other failures are
  // returned as they came.
  const bool hasPlace = result.codeAndMsg.code == static_cast<int16_t>(RoomError::StillInactive);
  if (result.isSuccess || !hasPlace) co_return result;
  co_return co_await ReJoin(roomName);
}

Result RoomJoin::JoinRandom(const Table& expectedProperties) {
  ForgetLastBattle();
  const auto& events = Client().roomEvent;
  return Ask<RoomResult>(
      Outcome(events.joinedRoom, events.randomJoinFailed), [=] { return Client().JoinRandomRoom(expectedProperties); },
      "Failed to join random room.");
}

Result RoomLeave::Leave(bool becomeInactive) {
  // Outside a room there is nothing to send and no event to wait for, so the task is finished at
  // once, as a success.
  if (!Client().InRoom()) {
    engine::LogError("Is not in the room.");
    return engine::Finished(RoomResult::Success());
  }
  const auto left = Client().roomEvent.leftRoom.Observe().Select([](rx::Unit) { return RoomResult::Success(); });
  const auto lost = Client().connectionEvent.disconnected.Observe().Select(
      [](DisconnectCause cause) { return RoomResult::Fail(cause); });
  return Ask<RoomResult>(
      left.Merge(lost), [=] { return Client().LeaveRoom(becomeInactive); }, "Failed to leave the room.");
}

void RoomOther::Kick(const Player* player) {
  if (!player) throw engine::InvalidOperation("Kick player is null.");
  if (!Client().RemovePlayer(player->actorNr)) throw engine::InvalidOperation("Failed to kick.");
}

}  // namespace realtime
