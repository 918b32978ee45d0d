// Whether the feature behind a tutorial has opened. For a menu entry ask ContentLock.

#pragma once

#include <cstdint>

namespace app {
class StoredContext;
}

namespace common {

// A dungeon counts as open once one of its areas is, whether or not the player has released its lock.
class DungeonUnlockProvider {
 public:
  DungeonUnlockProvider(const app::StoredContext& stored, uint32_t contentId) : stored(stored), contentId(contentId) {}
  bool CheckUnlockable() const;

 private:
  const app::StoredContext& stored;
  uint32_t contentId;
};

}  // namespace common
