#include "realtime/service/room_operations.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/rx/sources.h"
#include "realtime/service/ask.h"
#include "realtime/service/connection.h"
#include "realtime/service/realtime_client.h"

namespace realtime {
namespace {

using Results = rx::Observable<RoomResult>;

RealtimeClient& Client() { return RealtimeClient::Current(); }

// Inside if `entered` tells, or whatever else comes first.
Results Outcome(const Notices<rx::Unit>& entered, const Notices<CodeAndMsg>& failed) {
  return entered.Observe()
      .Select([](rx::Unit) { return RoomResult::Success(); })
      .Merge(failed.Observe().Select([](const CodeAndMsg& why) { return RoomResult::Fail(why); }))
      .Merge(
          Connection::ObserveDisconnected(true).Select([](DisconnectCause cause) { return RoomResult::Fail(cause); }));
}

Results CreateRoom(const std::string& name, const RoomOptions& options, bool joinIfExists) {
  if (Client().InRoom()) {
    throw engine::InvalidOperation("Already in a room. " + Client().CurrentRoom()->name + ".");
  }
  const auto& events = Client().roomEvent;
  return Ask<RoomResult>(
      Outcome(events.joinedRoom, joinIfExists ? events.joinRoomFailed : events.createRoomFailed),
      [=] { return Client().CreateRoom(name, options, joinIfExists); }, "Failed to create the room.");
}

Results JoinRoom(const std::string& name, bool rejoin) {
  if (name.empty()) throw engine::ArgumentError("Room name is null or empty.", "roomName");
  const auto& events = Client().roomEvent;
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
  options.playerTtl = 1;
  return options;
}

Results RoomCreate::Create(const std::string& roomName, const RoomOptions& options) {
  return CreateRoom(roomName, options, false);
}
Results RoomCreate::JoinOrCreate(const std::string& roomName, const RoomOptions& options) {
  return CreateRoom(roomName, options, true);
}

Results RoomJoin::Join(const std::string& roomName) { return JoinRoom(roomName, false); }
Results RoomJoin::ReJoin(const std::string& roomName) { return JoinRoom(roomName, true); }

Results RoomJoin::JoinOrReJoin(const std::string& roomName) {
  return Join(roomName).SelectMany([roomName](const RoomResult& result) {
    const bool hasPlace = result.codeAndMsg.code == static_cast<int16_t>(RoomError::StillInactive);
    return !result.isSuccess && hasPlace ? ReJoin(roomName) : rx::Return(result);
  });
}

Results RoomJoin::JoinRandom(const Table& expectedProperties) {
  const auto& events = Client().roomEvent;
  return Ask<RoomResult>(
      Outcome(events.joinedRoom, events.randomJoinFailed), [=] { return Client().JoinRandomRoom(expectedProperties); },
      "Failed to join random room.");
}

Results RoomLeave::Leave(bool becomeInactive) {
  if (!Client().InRoom()) {
    engine::LogError("Is not in the room.");
    return rx::Return(RoomResult::Success());
  }
  const auto left = Client().roomEvent.leftRoom.Observe().Select([](rx::Unit) { return RoomResult::Success(); });
  const auto lost = Client().connectionEvent.disconnected.Observe().Select(
      [](DisconnectCause cause) { return RoomResult::Fail(cause); });
  return Ask<RoomResult>(
      left.Merge(lost), [=] { return Client().LeaveRoom(becomeInactive); }, "Failed to leave the room.");
}

rx::Observable<rx::Unit> RoomOther::Kick(const Player* player) {
  const auto actorNr = player ? player->actorNr : 0;
  return rx::Observable<rx::Unit>::Create([actorNr](const rx::SinkPtr<rx::Unit>& sink) {
    const auto fail = [&](const char* why) { sink->OnError(std::make_exception_ptr(engine::InvalidOperation(why))); };
    if (actorNr == 0) return fail("Kick player is null.");
    if (!Client().RemovePlayer(actorNr)) return fail("Failed to kick.");
    sink->OnNext({});
    sink->OnCompleted();
  });
}

}  // namespace realtime
