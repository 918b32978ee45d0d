// Rewards for progress in the whole character book. Received ones add passive skills to the account.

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

// Reads the current stored data on each call.
class RorizCompleteRewardRepository {
 public:
  struct RewardData {
    const pmaster::RorizVisitorCountReward* master;
    uint32_t count;
    RewardReceiveState state;
  };

  explicit RorizCompleteRewardRepository(const app::StoredContext& stored) : stored(stored) {}

  // Sorted by state, kind and required number.
  std::vector<RewardData> GetRewards() const;
  bool IsReceiveReward() const;
  // Returns the sum of the bonuses from received rewards.
  character::ParameterEntity GetParameters() const;
  rx::Observable<rx::Unit> ObserveUpdate() const;

 private:
  const app::StoredContext& stored;
};

std::vector<uint32_t> PassiveSkillIdsOf(const pmaster::RorizVisitorCountReward& milestone);

}  // namespace home
