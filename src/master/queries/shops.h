// Queries on shops and their current items.

#pragma once

#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace pmaster {
class LabelGroup;
class Shop;
class ShopItem;
class ShopPayment;
class ShopPickup;
class SpecialItemConfig;
}  // namespace pmaster
namespace proto {
enum ShopSubCategory_Enum : int;
}  // namespace proto
namespace app {
class StoredContext;
}

namespace master {

// The time when the player's beginner shop opened. Some items are sold for a number of hours after it.
using BeginnerShopOpening = std::optional<engine::DateTime>;

struct ShopMaster {
  static RowPtr<pmaster::Shop> FindByShopId(uint32_t shopId);
  static Rows<pmaster::Shop> FindAllByType(int32_t type);  // a proto::ShopType::Enum
  static Rows<pmaster::Shop> FindAllBySubCategory(proto::ShopSubCategory_Enum subCategory);
  static RowPtr<pmaster::Shop> FindBySubCategory(proto::ShopSubCategory_Enum subCategory);
  // The currently shown ones, highest priority first.
  static List<pmaster::ShopPickup> FindPickups();
};

struct ShopItemMaster {
  // Null if the item isn't currently on sale. The shorter period for beginners is ignored here.
  static RowPtr<pmaster::ShopItem> FindInPeriodByShopItemId(uint32_t shopItemId);
  static List<pmaster::ShopItem> FindAllInPeriodByShopId(uint32_t shopId, BeginnerShopOpening opening = {});
  static List<pmaster::ShopItem> FindAllInPeriod(BeginnerShopOpening opening);
};

struct ShopPaymentMaster {
  static Rows<pmaster::ShopPayment> FindAllById(uint32_t shopItemId);
};

struct SpecialItemConfigMaster {
  static Rows<pmaster::SpecialItemConfig> FindAllByShopItemId(uint32_t shopItemId);
};

struct LabelGroupMaster {
  static Rows<pmaster::LabelGroup> FindAllByGroupId(uint32_t groupId);
};

// ---- One shop, and one of its items.

List<pmaster::ShopItem> FindShopItemList(const pmaster::Shop& shop);  // currently on sale
Rows<pmaster::SpecialItemConfig> FindSpecialItemConfigList(const pmaster::ShopItem& item);
Rows<pmaster::LabelGroup> FindLabelGroupList(const pmaster::ShopItem& item);
// The end of the sale for a player.
engine::DateTime CloseTime(const pmaster::ShopItem& item, BeginnerShopOpening opening);
bool IsOnSale(const pmaster::ShopItem& item, BeginnerShopOpening opening);  // tells whether it is on sale now

// Tells whether the item is paid for with real money.
bool IsCashingRequired(const pmaster::ShopPayment& payment);

// Tells whether any item for beginners is left for the player to buy.
bool IsAnyBuyItemForBeginner(const app::StoredContext& player);

}  // namespace master
