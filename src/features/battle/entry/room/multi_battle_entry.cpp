/*
 * Brings a party's members together in a realtime room and lets one request start the battle for
 * them. Joining sets the ready state, which Enter then requires of each player in the room, and
 * leaving clears it. The room has lobby options while the party gathers and battle options once
 * the request is sent; EntryError switches back to the lobby options if the entry fails. The ready
 * object is held by reference and must outlive this one.
 */
#include "features/battle/entry/room/multi_battle_entry.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/party_service.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/room_operations.h"

namespace battle {

using engine::Format;
using realtime::PartyService;
using realtime::RealtimeClient;

engine::Task<bool> MultiBattleEntry::JoinOrCreate(std::string roomId) {
  if (roomId.empty()) throw engine::ArgumentError("Room id is null or empty.", "roomId");
  RequireNoRoom();
  if (!co_await PartyService::Prepare(false)) co_return false;

  auto result = co_await PartyService::JoinOrCreate(roomId, realtime::RoomCreate::GetLobbyRoomOptions(maxPlayers));
  // Refers to the result, not to a copy, so after a rejoin it shows the code and message of that
  // second call.
  const auto& why = result.codeAndMsg;
  // Stored as a value before the result is replaced, because the log message below still needs to
  // know which way was taken.
  const bool rejoins = why.code == static_cast<int16_t>(realtime::RoomError::AlreadyActive);
  if (rejoins) {
    engine::LogWarning(Format("Already joind. roomId:{0} code:{1} msg:{2}", roomId, why.code, why.msg));
    result = co_await PartyService::ReJoin(roomId);
  }
  if (result.isSuccess) {
    ready.On();
    co_return true;
  }
  const auto message =
      Format("Failed to join or create. roomId:{0} code:{1} msg:{2} rejoin:{3}", roomId, why.code, why.msg, rejoins);
  constexpr int16_t kDisconnectedByClient = 13;
  // Losing the connection while joining is expected if the client closed it itself, so it is only
  // a warning. The same code on a connection that is still ready counts as an error.
  if (why.code == kDisconnectedByClient && !RealtimeClient::Current().IsConnectedAndReady()) {
    engine::LogWarning(message);
  } else {
    engine::LogError(message);
  }
  co_return false;
}

engine::Task<bool> MultiBattleEntry::RejoinAnother(std::string roomId) {
  if (RealtimeClient::Current().InRoom()) {
    co_await Leave();
  } else {
    engine::LogWarning("Is not in the room.");
  }
  // The result of leaving isn't checked above: if the client is still in the old room,
  // JoinOrCreate throws through RequireNoRoom.
  co_return co_await JoinOrCreate(roomId);
}

engine::Task<bool> MultiBattleEntry::Leave() {
  // Outside a room there is nothing to leave, which counts as success. The ready state is cleared
  // even if leaving fails.
  const bool hasLeft = !RealtimeClient::Current().InRoom() || co_await LeaveRoom();
  ready.Off();
  co_return hasLeft;
}

bool MultiBattleEntry::Enter(const EntryData& data) const {
  // Built first, so that invalid data throws before the room is examined or anything is sent.
  const auto parameters = CreateParameter(data);
  const auto* room = RealtimeClient::Current().CurrentRoom();
  if (!room) throw engine::InvalidOperation("Is not in party(multiplay room).");
  for (const auto& player : room->players) {
    if (realtime::PlayerProperty::GetBattleState(player.properties) != realtime::BattleState::ReadyInLobby) {
      throw engine::InvalidOperation("Some player is not ready.");
    }
  }
  // A stage id other than 0 in the room's properties marks a running battle.
  if (const int32_t running = realtime::RoomProperty::StageId()) {
    throw engine::InvalidOperation(Format("Battle already started. stage id:{0}.", running));
  }
  if (!realtime::RaiseEvent::SendAll(realtime::EvCode::BattleEnter, parameters)) return false;
  // Comes after the request, so a request that couldn't be sent leaves the lobby options in place.
  RealtimeClient::Current().SetRoomOptions(BattleRoomBuilder::CreateOptions(data));
  return true;
}

void MultiBattleEntry::EntryError() const {
  RealtimeClient::Current().SetRoomOptions(realtime::RoomCreate::GetLobbyRoomOptions(maxPlayers));
}

realtime::Table MultiBattleEntry::CreateParameter(const EntryData& data) {
  const auto& option = data.multiEntryOption;
  auto parameters = BaseEntryParameters(data, EntryMode::Multi);
  parameters["raid_id"] = static_cast<int32_t>(option.raidId);
  parameters["auto_match"] = option.autoMatch;
  // Empty texts are left out of the table, while the raid id and the auto match flag are sent even
  // at their defaults of 0 and false.
  if (!option.partyId.empty()) parameters["party_id"] = option.partyId;
  if (!option.partyName.empty()) parameters["party_name"] = option.partyName;
  return parameters;
}

}  // namespace battle
