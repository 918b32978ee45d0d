// An area opens when the story has passed its unlock stage and one of its own stages is open.

#pragma once

#include <vector>

#include "features/common/unlocks/rules/lock_by_stage.h"

namespace pmaster {
class Area;
}

namespace common {

// A lock that doesn't save that it has opened.
class ReadOnlyLockByArea : public ILock {
 public:
  // With `ignoreStage`, only the story's progress counts.
  ReadOnlyLockByArea(const app::StoredContext& stored, const pmaster::Area& area, std::vector<StageLockPtr> children,
                     bool ignoreStage = false);

  uint32_t AreaId() const;
  const std::vector<StageLockPtr>& Children() const { return children; }
  StageLockPtr FindChildByStageId(uint32_t stageId) const;  // null when there is none
  StageLockPtr GetLockByStage(uint32_t stageId) const;      // throws InvalidOperation instead

  bool IsUnlocked() const override;
  std::string GetConditionText() const override;  // a line for the story and one for the first stage
  rx::Observable<rx::Unit> ObserveUnlocked() const override { return onUnlocked.Observe().First(); }

 protected:
  const app::StoredContext& stored;

 private:
  enum class CheckResult { Success, NotClearStageFailure, LockAllStageFailure };

  CheckResult CheckLockCondition() const;
  virtual void Remember() const {}

  const pmaster::Area& area;
  const std::vector<StageLockPtr> children;
  const bool ignoreStage;
  rx::ReplaySubject<rx::Unit> onUnlocked{1};
  rx::CompositeDisposable subscriptions;
};

class LockByArea : public ReadOnlyLockByArea {
 public:
  using ReadOnlyLockByArea::ReadOnlyLockByArea;

  // Makes the area's lock with a LockByStage for each of its stages.
  static std::shared_ptr<LockByArea> WithStages(const app::StoredContext& stored, const pmaster::Contents& contents,
                                                const pmaster::Area& area);

 private:
  void Remember() const override;
};

using AreaLockPtr = std::shared_ptr<ReadOnlyLockByArea>;

}  // namespace common
