#include "features/common/unlocks/rules/lock_by_contents.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"

namespace common {

LockByContents::LockByContents(const pmaster::Contents& contents, std::vector<AreaLockPtr> areas)
    : contentsId(contents.id()), children(std::move(areas)) {
  for (const auto& child : children) {
    subscriptions << child->ObserveUnlocked().Subscribe([this](auto) { CheckLockCondition(); });
  }
}

std::shared_ptr<LockByContents> LockByContents::WithAreas(const app::StoredContext& stored,
                                                          const pmaster::Contents& contents) {
  std::vector<AreaLockPtr> areas;
  for (const auto* const area : master::FindAllInPeriodArea(contents)) {
    areas.push_back(LockByArea::WithStages(stored, contents, *area));
  }
  return std::make_shared<LockByContents>(contents, std::move(areas));
}

AreaLockPtr LockByContents::GetLockByArea(uint32_t areaId) const {
  const auto found = std::ranges::find(children, areaId, &ReadOnlyLockByArea::AreaId);
  if (found != children.end()) return *found;
  throw engine::InvalidOperation(engine::Format("Content {0} has no lock for area {1}.", contentsId, areaId));
}

bool LockByContents::IsUnlocked() const {
  CheckLockCondition();
  return UnlockPrefsUtil::IsContentsUnlocked(contentsId);
}

bool LockByContents::CheckUnlockable() const {
  return CheckLockCondition() && UnlockPrefsUtil::IsContentsUnlockable(contentsId);
}

void LockByContents::Unlock() { UnlockPrefsUtil::SetContentsUnlocked(contentsId); }

std::string LockByContents::GetConditionText() const {
  if (CheckLockCondition() || children.empty()) return {};
  return (*std::ranges::min_element(children, {}, &ReadOnlyLockByArea::AreaId))->GetConditionText();
}

bool LockByContents::CheckLockCondition() const {
  if (UnlockPrefsUtil::IsContentsUnlocked(contentsId)) return true;
  if (std::ranges::none_of(children, &ILock::IsUnlocked)) return false;
  if (!UnlockPrefsUtil::HasContentsUnlock(contentsId)) UnlockPrefsUtil::SetContentsUnlock(contentsId);
  return true;
}

}  // namespace common
