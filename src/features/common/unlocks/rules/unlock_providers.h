// Whether the feature behind a tutorial has opened. For a menu entry ask ContentLock.

#pragma once

#include <cstdint>

namespace app {
class StoredContext;
}

namespace common {

// Open once the stage, or a later one of its content, is cleared.
class StageUnlockProvider {
 public:
  // Throws ArgumentError when the master data lacks the stage or its area.
  explicit StageUnlockProvider(uint32_t stageId);
  bool CheckUnlockable() const;

 private:
  uint32_t stageId, contentsId;
};

// Open once one of the dungeon's areas is, whether or not the player has released its lock.
class DungeonUnlockProvider {
 public:
  DungeonUnlockProvider(const app::StoredContext& stored, uint32_t contentId) : stored(stored), contentId(contentId) {}
  bool CheckUnlockable() const;

 private:
  const app::StoredContext& stored;
  uint32_t contentId;
};

}  // namespace common
