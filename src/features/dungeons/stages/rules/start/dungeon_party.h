// The player's party as dungeon screens ask about it.

#pragma once

#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace common {
class ILock;
}

namespace dungeons {

struct DungeonParty {
  static bool IsInRoom();
  static bool IsLeader();
  static bool IsAutoMatching();
  static int32_t MaxPlayers();  // 4 outside a room

  // Emits at once, then whenever the answers above or the room's stage may have changed.
  static rx::Observable<rx::Unit> ObserveState();
  static rx::Observable<bool> InPartyObservable();
  static rx::Observable<bool> AutoMatchingObservable();
  // Emits when the player has entered a room as its leader.
  static rx::Observable<rx::Unit> ObserveCreateParty();

  // Whether an unlocked stage can be played: alone, or with a party that the player leads or that has chosen it.
  static bool IsActiveBySingleDungeon(const common::ILock& stageLock);
  static bool IsActiveByMultiDungeon(const common::ILock& stageLock, uint32_t stageId);
  static bool IsActiveBySingleAndMultiDungeon(const common::ILock& stageLock, uint32_t stageId);

  // Sets the stage of the party's room; only for the leader. The request continues if the caller stops waiting.
  static engine::Task<> SetStageIdAsync(uint32_t stageId);
};

}  // namespace dungeons
