// How often an item may still be bought, and how often for free. Both read the same purchase count.
//
// The dates are those of the app's clock, whose days begin at midnight. The local world counts by the same rules.

#pragma once

#include <cstdint>

#include "app/text/localized_format_string.h"
#include "engine/values/date_time.h"

namespace pmaster {
class ShopItem;
}

namespace economy {

enum class ShopItemResetType : uint32_t { None, Daily, Weekly, Monthly };

struct PurchaseHistory {
  uint32_t purchasedCount = 0;
  engine::DateTime lastPurchaseDate = {};  // the earliest moment: never
};

// The date at which a purchase count resets; none if it never does. Throws ArgumentError for an unknown type.
std::optional<engine::DateTime> PurchaseResetDate(ShopItemResetType type, engine::DateTime lastPurchaseDate);

struct ShopItemLimitPurchaseStock {
  ShopItemLimitPurchaseStock(const pmaster::ShopItem& item, const PurchaseHistory& history, engine::DateTime now);

  bool IsStock() const { return isUnlimited || purchasedCount < maxPurchaseCount; }

  uint32_t maxPurchaseCount;
  uint32_t purchasedCount;  // in the current period
  bool isUnlimited;
  app::LocalizedFormatString conditionString;  // "Today"
  engine::TimeSpan purchaseRemainTime;         // until the period ends
};

struct ShopItemFreePurchaseStock {
  // Throws ArgumentError for free purchases that reset in any other way than daily or never.
  ShopItemFreePurchaseStock(const pmaster::ShopItem& item, const PurchaseHistory& history, engine::DateTime now);

  uint32_t maxPurchaseCount;
  uint32_t purchasedCount;
  bool isStock;      // a free purchase is left, now or later in this period
  bool canPurchase;  // one is free now
  app::LocalizedFormatString conditionString;
  engine::TimeSpan purchaseRemainTime;  // until the next free purchase
};

}  // namespace economy
