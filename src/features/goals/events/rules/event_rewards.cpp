#include "features/goals/events/rules/event_rewards.h"

#include "features/common/rewards/rules/bonus_factory.h"

namespace goals {

std::optional<common::Bonus> FirstBonusOfGroup(uint32_t rewardGroupId) {
  const auto bonuses = common::BonusFactory::CreateListByGroupID(rewardGroupId);
  return bonuses.empty() ? std::nullopt : std::optional(bonuses.front());
}

}  // namespace goals
