// The device's memory of which dungeon contents, areas and stages the player has seen open, so that a lock is released
// once and then stays open. The server knows nothing of it. Writing needs the player's save file to be loaded.

#pragma once

#include <cstdint>

namespace common {

struct UnlockPrefsUtil {
  enum class LockState {
    Lock,
    Unlockable,  // the conditions are met, and the player has yet to release the lock
    Unlocked,
  };

  static LockState GetContentsState(uint32_t contentsId);
  static bool HasContentsUnlock(uint32_t contentsId);
  static bool IsContentsUnlockable(uint32_t id) { return GetContentsState(id) == LockState::Unlockable; }
  static bool IsContentsUnlocked(uint32_t id) { return GetContentsState(id) == LockState::Unlocked; }
  static void SetContentsUnlock(uint32_t contentsId);  // saves the state Unlockable
  static void SetContentsUnlocked(uint32_t contentsId);

  static bool HasAreaUnlock(uint32_t areaId);
  static void SetAreaUnlock(uint32_t areaId);

  static bool HasStageUnlock(uint32_t stageId);
  static void SetStageUnlock(uint32_t stageId);
};

}  // namespace common
