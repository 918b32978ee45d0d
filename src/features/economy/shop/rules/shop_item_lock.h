// The conditions that the player or the guild must meet before a shop item can be bought.

#pragma once

#include "features/common/unlocks/rules/lock.h"

namespace pmaster {
class ShopItem;
}

namespace economy {

class ShopUserData;

// `release_condition_type`. Up to FacilityEnd it is the facility of the guild whose level counts.
struct ShopReleaseCondition {
  enum Enum : uint32_t { None = 0, FacilityEnd = 19, GuildLevel = 20, AcquiredFortressRank = 21 };
};

// The conditions are tested once, here.
common::LockPtr MakeShopItemLock(const pmaster::ShopItem& item, const ShopUserData& userData);

}  // namespace economy
