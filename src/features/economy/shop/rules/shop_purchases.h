// The player's purchases in the shop, and how many more they may buy.

#pragma once

#include <cstdint>
#include <vector>

#include "app/stored_data/stored_table.h"

namespace app {
class StoredContext;
}  // namespace app

namespace pmaster {
class ShopItem;
}  // namespace pmaster

namespace puser {
class ShopItem;
class ShopSpecialSale;
}  // namespace puser

namespace economy {

inline constexpr uint32_t kMaxBuyQuantity = 50;  // in one purchase

// The player's record of an item; null if they never bought it.
app::RecordPtr<puser::ShopItem> FindUserShopItem(const app::StoredContext& stored, uint32_t shopItemId);

// Offers for this player alone, which a cleared stage has started: those that still run, and the one of a shop item; 0
// without one.
std::vector<std::shared_ptr<const puser::ShopSpecialSale>> RunningSpecialSales(const app::StoredContext& stored);
uint32_t GetSpecialSaleId(const app::StoredContext& stored, uint32_t shopItemId);

// The largest quantity of one purchase, with `held` of the item's currency. 0 for a price of 0.
uint32_t MostToBuy(const pmaster::ShopItem& item, uint32_t purchaseCount, uint32_t price, uint64_t held);

}  // namespace economy
