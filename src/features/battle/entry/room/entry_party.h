// What entries need of the co-op party.

#pragma once

#include "engine/rx/observable.h"
#include "features/battle/entry/room/battle_room.h"
#include "realtime/messages/battle_enter_response.h"

namespace battle {

struct EntryParty {
  // Opens the party room that a new raid needs; none if that fails.
  static engine::Task<std::optional<MultiEntryOption>> CreateForRaidAsync();
  static engine::Task<> JoinAsync(std::string partyId);
  // The party room takes the battle's stage and raid id, and the state of a running battle.
  static engine::Task<> ChangeBattleStatusAsync(const realtime::messages::BattleEnterResponse& response);
  // After a resume that led to no battle: leaves the party room, unless the party still waits there.
  static engine::Task<> LeaveUnlessWaitingAsync();
  static void CheckResumed();                          // logs a party that doesn't know of its battle
  static void SetAutoBattleNum(int32_t count);         // if the player leads it
  static rx::Observable<bool> ObserveLeaderChanged();  // whether the local player leads now
  static rx::Observable<int32_t> ObserveAutoBattleNum();
};

}  // namespace battle
