#include "features/common/rewards/bonus_notifier.h"

#include "features/common/rewards/rules/bonus_factory.h"
#include "pmaster/reward.pb.h"

namespace common {

std::optional<Bonus> RewardNotifier::ConvertSourceToBonus(const pmaster::Reward* const& source) const {
  if (!source) return std::nullopt;
  return BonusFactory::CreateOrUnknown([&] { return BonusFactory::CreateByRewardID(source->id()); });
}

master::RewardDeliveryType RewardNotifier::GetRewardDeliveryType(const pmaster::Reward* const& source) const {
  return source ? master::GetRewardDeliveryType(*source) : master::RewardDeliveryType::None;
}

}  // namespace common
