/*
 * Tells whether a dungeon counts as open. The saved state is asked first, as it needs no master
 * data; only then is the contents row found and its lock evaluated along with its child locks.
 */
#include "features/common/unlocks/rules/unlock_providers.h"

#include <algorithm>

#include "engine/errors.h"
#include "features/common/unlocks/rules/lock_by_contents.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "master/look_up.h"
#include "pmaster/contents.pb.h"

namespace common {

bool DungeonUnlockProvider::CheckUnlockable() const {
  if (UnlockPrefsUtil::IsContentsUnlockable(contentId)) return true;
  const auto contents = master::Find<pmaster::Contents>(contentId);
  if (!contents) return false;

  const auto lock = LockByContents::WithAreas(stored, *contents);
  // One open child is enough, even while the lock of the contents itself does not yet meet its
  // conditions.
  return lock->CheckUnlockable() || std::ranges::any_of(lock->Children(), &ILock::IsUnlocked);
}

}  // namespace common
