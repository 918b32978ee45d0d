// A pack that is bought for a number of days and pays a reward on each, which the player collects by hand. Days without
// a visit add a smaller reward to the next one, and every few collections bring another on top.

#pragma once

#include <string>

#include "features/common/rewards/rules/bonus.h"

namespace engine {
class DateTime;
}

namespace economy {

class ShopItem;

// The number of missed days that the next collection pays for.
uint32_t PaidMissCount(engine::DateTime lastCollection, engine::DateTime now);

// Whether today's reward of a bought pack is still there.
bool CanCollectDailyPack(const ShopItem& item);

// The pack as the player has it now. Without a purchase there is nothing to collect.
struct ShopDetailDailyPack {
  // Throws ArgumentError for an item that is no daily pack.
  explicit ShopDetailDailyPack(const ShopItem& item);

  common::Bonus dailyBonusMaster;  // the reward of one day
  common::Bonus dailyBonus;        // the next collection, with the missed days
  common::Bonus addBonus;          // after each `addRewardPerCount` collections
  uint32_t addRewardPerCount;
  uint32_t receivedCount = 0;  // towards it
  uint32_t maxMissCount;
  bool isReceived = false;  // today
  int remainDayCount = 0;
  std::string endDateText;
};

}  // namespace economy
