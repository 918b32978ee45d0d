// A dungeon content becomes unlockable as soon as one of its areas is open; the player then releases it with a tap.

#pragma once

#include "features/common/unlocks/rules/lock_by_area.h"

namespace common {

class LockByContents : public ILock {
 public:
  LockByContents(const pmaster::Contents& contents, std::vector<AreaLockPtr> children);

  // Makes the content's lock with a LockByArea for each of its areas that is in its period.
  static std::shared_ptr<LockByContents> WithAreas(const app::StoredContext& stored, const pmaster::Contents& contents);

  const std::vector<AreaLockPtr>& Children() const { return children; }
  AreaLockPtr GetLockByArea(uint32_t areaId) const;  // throws InvalidOperation when there is none

  bool IsUnlocked() const override;
  bool CheckUnlockable() const override;
  void Unlock() override;
  std::string GetConditionText() const override;  // that of the first area

 private:
  bool CheckLockCondition() const;

  const uint32_t contentsId;
  const std::vector<AreaLockPtr> children;
  rx::CompositeDisposable subscriptions;
};

}  // namespace common
