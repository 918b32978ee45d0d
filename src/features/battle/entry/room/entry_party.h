// Calls of the party service for entries.

#pragma once

#include "engine/rx/observable.h"
#include "features/battle/entry/room/battle_room.h"
#include "realtime/messages/battle_enter_response.h"

namespace battle {

struct EntryParty {
  // Opens a party room for a new raid. Returns nothing if that fails.
  static engine::Task<std::optional<MultiEntryOption>> CreateForRaidAsync();
  static engine::Task<> JoinAsync(std::string partyId);
  // Tells the party room about the running battle: its stage, its raid id and its state.
  static engine::Task<> ChangeBattleStatusAsync(const realtime::messages::BattleEnterResponse& response);
  // Leaves the party room after a failed resume, unless the party is still waiting in it.
  static engine::Task<> LeaveUnlessWaitingAsync();
  static void CheckResumed();                          // logs an error if the party room doesn't know the battle
  static void SetAutoBattleNum(int32_t count);         // does nothing unless the player is the leader
  static rx::Observable<bool> ObserveLeaderChanged();  // emits whether the local player is the leader
  static rx::Observable<int32_t> ObserveAutoBattleNum();
};

}  // namespace battle
