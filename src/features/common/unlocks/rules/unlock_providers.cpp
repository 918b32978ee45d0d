#include "features/common/unlocks/rules/unlock_providers.h"

#include <algorithm>

#include "features/common/unlocks/rules/lock_by_contents.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "master/master_cache.h"

namespace common {

bool DungeonUnlockProvider::CheckUnlockable() const {
  if (UnlockPrefsUtil::IsContentsUnlockable(contentId)) return true;
  const auto contents = master::MasterCache::GetContentsById(contentId);
  if (!contents) return false;

  const auto lock = LockByContents::WithAreas(stored, *contents);
  return lock->CheckUnlockable() || std::ranges::any_of(lock->Children(), &ILock::IsUnlocked);
}

}  // namespace common
