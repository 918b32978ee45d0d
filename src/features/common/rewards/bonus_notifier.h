// Announces rewards with the item-get popup, for code that takes an INotificationDriver.

#pragma once

#include "features/common/rewards/item_get.h"
#include "ui/alerts/notification_driver.h"

namespace common {

template <class TSource>
class BonusNotifierBase : public ui::INotificationDriver<std::vector<TSource>> {
 public:
  // Opens the popup, even without a reward. The first source decides the line about the delivery.
  engine::Task<> Drive(std::vector<TSource> sources) override {
    Bonuses bonuses;
    for (const TSource& source : sources) {
      if (auto bonus = ConvertSourceToBonus(source)) bonuses.push_back(std::move(*bonus));
    }
    const auto delivery = sources.empty() ? master::RewardDeliveryType::None : GetRewardDeliveryType(sources.front());
    return ItemGet::Open(std::move(bonuses), {.rewardDeliveryType = delivery});
  }

 protected:
  virtual std::optional<Bonus> ConvertSourceToBonus(const TSource& source) const = 0;
  virtual master::RewardDeliveryType GetRewardDeliveryType(const TSource&) const {
    return master::RewardDeliveryType::None;
  }
};

class BonusNotifier : public BonusNotifierBase<Bonus> {
  std::optional<Bonus> ConvertSourceToBonus(const Bonus& source) const override { return source; }
};

// Shows the first reward of each source's reward id.
class RewardNotifier : public BonusNotifierBase<const pmaster::Reward*> {
  std::optional<Bonus> ConvertSourceToBonus(const pmaster::Reward* const& source) const override;
  master::RewardDeliveryType GetRewardDeliveryType(const pmaster::Reward* const& source) const override;
};

}  // namespace common
