/*
 * Answers from the one current party, asked anew at each call, and turns its events into streams.
 * ObserveState only signals that something may have changed; the streams built on it then ask
 * again, so they can emit the same value twice in a row. A room decides which start rule can hold:
 * outside one only the single rule, inside one only the multi rule.
 */
#include "features/dungeons/stages/rules/start/dungeon_party.h"

#include "engine/errors.h"
#include "engine/rx/operators.h"
#include "engine/rx/sources.h"
#include "features/common/unlocks/rules/lock.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"

namespace dungeons {

using social::party::CurrentParty;

bool DungeonParty::IsInRoom() { return CurrentParty::Get().IsInRoom(); }
bool DungeonParty::IsLeader() { return CurrentParty::Get().IsLeader(); }
bool DungeonParty::IsAutoMatching() { return CurrentParty::Get().Matching().IsExists(); }

// The room's property is read only after IsInRoom has confirmed that there is a room.
int32_t DungeonParty::MaxPlayers() {
  return IsInRoom() ? CurrentParty::Get().CurrentRoom()->Property().MaxPlayers()
                    : social::party::RoomProperty::MaxPlayer4;
}

rx::Observable<rx::Unit> DungeonParty::ObserveState() {
  const auto& events = CurrentParty::Get().EventListener();
  return events.ObserveJoinOrLeave()
      .Merge(events.ObserveRoomLeaderChanged().AsUnit())
      .Merge(events.ObserveRoomPropertyChanged().AsUnit())
      .Merge(events.ObserveAutoMatching())
      .StartWith({});
}

rx::Observable<bool> DungeonParty::InPartyObservable() {
  return ObserveState().Select([](auto) { return IsInRoom(); });
}

rx::Observable<bool> DungeonParty::AutoMatchingObservable() {
  return ObserveState().Select([](auto) { return IsAutoMatching(); });
}

// Coming back to a room is not creating one, so a rejoin is left out even for its leader.
rx::Observable<rx::Unit> DungeonParty::ObserveCreateParty() {
  return CurrentParty::Get()
      .EventListener()
      .ObserveJoinRoom()
      .Where([](const auto& event) { return !event.isRejoin && IsLeader(); })
      .AsUnit();
}

bool DungeonParty::IsActiveBySingleDungeon(const common::ILock& stageLock) {
  return !IsInRoom() && stageLock.IsUnlocked();
}

// With the room set to stage 12, a member can play only stage 12, while the leader can play any
// unlocked stage.
bool DungeonParty::IsActiveByMultiDungeon(const common::ILock& stageLock, uint32_t stageId) {
  if (!IsInRoom() || !stageLock.IsUnlocked()) return false;
  return IsLeader() || CurrentParty::Get().CurrentRoom()->Property().StageId() == stageId;
}

bool DungeonParty::IsActiveBySingleAndMultiDungeon(const common::ILock& stageLock, uint32_t stageId) {
  return IsActiveBySingleDungeon(stageLock) || IsActiveByMultiDungeon(stageLock, stageId);
}

// The stage is put into the room first, because the update that follows is not given it. A refusal
// ends as Cancelled, so an awaiting caller does not go on as if the stage were set.
engine::Task<> DungeonParty::SetStageIdAsync(uint32_t stageId) {
  if (!IsLeader()) throw engine::InvalidOperation("Only a party's leader chooses its stage.");
  auto& party = CurrentParty::Get();
  party.CurrentRoom()->SetStageId(stageId);
  if (!co_await party.UpdateRoomPropertyAsync()) throw engine::Cancelled("The party's stage was refused.");
}

}  // namespace dungeons
