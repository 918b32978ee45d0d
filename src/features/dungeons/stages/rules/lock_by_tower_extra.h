// The second tower extra and the time attack open by the floors climbed in the first tower extra, not by the story.
// Between two time attacks nobody is invited in; earlier visitors still see their results.

#pragma once

#include "features/common/unlocks/rules/lock_by_area.h"
#include "master/master_data.h"

namespace pmaster {
class ContentsRanking;
}

namespace dungeons {

class LockByTowerExtra : public common::ReadOnlyLockByArea {
 public:
  // A content without a ContentsAncientTowerEx row needs no floor.
  LockByTowerExtra(const app::StoredContext& stored, const pmaster::Area& area,
                   std::vector<common::StageLockPtr> children);

  bool IsUnlocked() const override;
  std::string GetConditionText() const override;
  rx::Observable<rx::Unit> ObserveUnlocked() const override { return unlocked.Observe().First(); }

 private:
  bool HasClimbedEnough() const;
  bool IsRunning() const;

  uint32_t unlockStageId = 0;
  master::RowPtr<pmaster::ContentsRanking> timeAttack;  // null for a tower that is only climbed
  rx::ReplaySubject<rx::Unit> unlocked{1};
  rx::CompositeDisposable stageWatches;
};

}  // namespace dungeons
