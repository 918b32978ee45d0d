/*
 * Connects battle entries with the party service's room, which is separate from the realtime room
 * of the battle. A raid party is created or joined first; once the server has answered an entry,
 * the leader writes the battle into the room's properties, and a later resume checks or leaves the
 * room by them. The functions hold no state of their own and ask the shared party object each
 * time.
 */
#include "features/battle/entry/room/entry_party.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/battle/flow/endings/battle_party.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/raid_membership.h"
#include "features/social/party/rules/party_instance.h"
#include "puser/player.pb.h"
#include "ui/messages/general_message.h"

namespace battle {
namespace {

using social::party::GrpcManager;
using PartyRoomProperty = social::party::RoomProperty;

auto& LocalParty() { return GrpcManager::Instance().Party(); }

}  // namespace

engine::Task<std::optional<MultiEntryOption>> EntryParty::CreateForRaidAsync() {
  if (GrpcManager::IsInRoom()) throw engine::InvalidOperation("Already in party.");
  if (!co_await LocalParty().ConnectAndCreateRoomAsync(PartyRoomProperty::Default(), /*isForRaid=*/true))
    co_return std::nullopt;
  const auto room = LocalParty().CurrentRoom();
  // The name is a copy, so the nickname can replace it here without changing the room's property.
  auto name = room->Property().Name();
  // A raid needs a name for its party.
  if (name.empty()) name = app::StoredContext::Instance().Get<puser::Player>()->nickname();
  // The raid id is 0 because the raid is still to be started; ChangeBattleStatusAsync stores the
  // id from the server's answer.
  co_return MultiEntryOption::CreateForRaid(0, room->Id(), name);
}

// An empty id or a failed connection ends the task without an exception, so the caller can't tell
// from the task whether the player has joined.
engine::Task<> EntryParty::JoinAsync(std::string partyId) {
  if (partyId.empty()) co_return engine::LogError("Failed to join party. PartyId is null or empty.");
  if (!co_await LocalParty().ConnectAndIntrudeRoomAsync(partyId)) co_return;
  const auto room = LocalParty().CurrentRoom();
  const auto leader = room->FindPlayer(room->LeaderPlayerId());
  ui::GeneralMessage::Instance().PostNoticeDialog(app::Term("Party/JoinedForRaid", leader->Property().Nickname()));
  social::party::LeaveRaidPartyElsewhere();  // the battle may be over already
}

engine::Task<> EntryParty::ChangeBattleStatusAsync(const realtime::messages::BattleEnterResponse& response) {
  if (!GrpcManager::IsInRoom() || !LocalParty().IsLeader()) co_return engine::LogError("Is not a leader.");
  const auto room = LocalParty().CurrentRoom();
  // The three values are set before the one update, so stage, raid id and state go out together.
  room->SetStageId(response.stageId);
  room->SetRaidId(response.raidId);
  room->SetState(PartyRoomProperty::StateBattle);
  co_await LocalParty().UpdateRoomPropertyAsync();
}

engine::Task<> EntryParty::LeaveUnlessWaitingAsync() {
  if (!GrpcManager::IsInRoom()) co_return;
  const auto& room = LocalParty().CurrentRoom()->Property();
  // The player stays only while the state is StateNone and auto matching isn't completed. With
  // StateBattle, for example, the party is left.
  if (room.IsAutoMatchCompleted() || room.State() != PartyRoomProperty::StateNone)
    co_await BattleParty::TryLeaveAsync();
}

void EntryParty::CheckResumed() {
  if (!GrpcManager::IsInRoom()) return;
  const int32_t state = LocalParty().CurrentRoom()->Property().State();
  if (state != PartyRoomProperty::StateBattle)
    engine::LogError(engine::Format("Invalid resume status result:Success status:{0}", state));
}

void EntryParty::SetAutoBattleNum(int32_t count) {
  // The room counts in unsigned numbers, so the count must not be negative: -1 would become
  // 4294967295.
  const auto wanted = static_cast<uint32_t>(count);
  if (!GrpcManager::IsInRoom() || !LocalParty().IsLeader()) return;
  // Stops an echo: a count that came from the room through ObserveAutoBattleNum isn't sent back to
  // it.
  if (LocalParty().CurrentRoom()->AutoBattleCount() == wanted) return;
  LocalParty().SetAutoBattleNum(wanted).Forget();
}

rx::Observable<bool> EntryParty::ObserveLeaderChanged() {
  return LocalParty().EventListener().ObserveRoomLeaderChanged().Select(
      [](const auto&) { return LocalParty().IsLeader(); });
}

// Follows changes of any room property, so the same count can come several times in a row.
rx::Observable<int32_t> EntryParty::ObserveAutoBattleNum() {
  return LocalParty().EventListener().ObserveRoomPropertyChanged().Select(
      [](const PartyRoomProperty& room) { return static_cast<int32_t>(room.AutoBattleCount()); });
}

}  // namespace battle
