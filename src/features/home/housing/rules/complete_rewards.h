// Milestones of the whole book. Those received add their passive skills to the account.

#pragma once

#include "engine/rx/observable.h"
#include "features/character/stats/rules/parameter_entity.h"
#include "features/home/housing/rules/roriz_constants.h"

namespace app {
class StoredContext;
}  // namespace app

namespace pmaster {
class RorizVisitorCountReward;
}  // namespace pmaster

namespace home {

// Reads the stored data when asked.
class RorizCompleteRewardRepository {
 public:
  struct RewardData {
    const pmaster::RorizVisitorCountReward* master;
    uint32_t count;
    RewardReceiveState state;
  };

  explicit RorizCompleteRewardRepository(const app::StoredContext& stored) : stored(stored) {}

  // By state, kind and threshold.
  std::vector<RewardData> GetRewards() const;
  bool IsReceiveReward() const;
  // The stats and power of the received milestones.
  character::ParameterEntity GetParameters() const;
  rx::Observable<rx::Unit> ObserveUpdate() const;

 private:
  const app::StoredContext& stored;
};

std::vector<uint32_t> PassiveSkillIdsOf(const pmaster::RorizVisitorCountReward& milestone);

}  // namespace home
