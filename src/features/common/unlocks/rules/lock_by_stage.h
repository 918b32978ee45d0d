// A stage opens when the stage before it is cleared and one of the player's jobs has reached its level.

#pragma once

#include "engine/rx/subject.h"
#include "features/common/unlocks/rules/lock.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class Contents;
class Stage;
}  // namespace pmaster

namespace common {

// A lock that neither saves that it has opened nor notifies observers.
class ReadOnlyLockByStage : public ILock {
 public:
  ReadOnlyLockByStage(const app::StoredContext& stored, const pmaster::Contents& contents, const pmaster::Stage& stage);

  uint32_t StageId() const;
  bool IsUnlocked() const override;
  std::string GetConditionText() const override;

 private:
  enum class CheckResult { Success, NotClearStageFailure, MinJobLvFailure };

  CheckResult CheckLockCondition() const;
  virtual void DoUnlock() const {}

  const app::StoredContext& stored;
  const pmaster::Contents& contents;
  const pmaster::Stage& stage;
};

class LockByStage : public ReadOnlyLockByStage {
 public:
  using ReadOnlyLockByStage::ReadOnlyLockByStage;

  rx::Observable<rx::Unit> ObserveUnlocked() const override { return onUnlocked.Observe().First(); }

 private:
  void DoUnlock() const override;

  rx::ReplaySubject<rx::Unit> onUnlocked{1};
};

using StageLockPtr = std::shared_ptr<ReadOnlyLockByStage>;

// "Clear Story Chapter 1: The ford". Logs and gives an empty text for a stage that the master data lacks.
std::string ClearStageConditionText(uint32_t stageId);

}  // namespace common
