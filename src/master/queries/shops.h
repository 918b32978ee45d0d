// Shops and what they sell now.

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

// When the player's beginner shop opened; some items are sold for a number of hours from then on.
using BeginnerShopOpening = std::optional<engine::DateTime>;

struct ShopMaster {
  static RowPtr<pmaster::Shop> FindByShopId(uint32_t shopId);
  static Rows<pmaster::Shop> FindAllByType(int32_t type);  // a proto::ShopType::Enum
  static Rows<pmaster::Shop> FindAllBySubCategory(proto::ShopSubCategory_Enum subCategory);
  static RowPtr<pmaster::Shop> FindBySubCategory(proto::ShopSubCategory_Enum subCategory);
  // Those shown now, the highest priority first.
  static List<pmaster::ShopPickup> FindPickups();
};

struct ShopItemMaster {
  // Null as well when it isn't on sale now; what ends earlier for beginners counts as on sale.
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

// ---- one shop, and one of its items

List<pmaster::ShopItem> FindShopItemList(const pmaster::Shop& shop);  // those on sale now
Rows<pmaster::SpecialItemConfig> FindSpecialItemConfigList(const pmaster::ShopItem& item);
Rows<pmaster::LabelGroup> FindLabelGroupList(const pmaster::ShopItem& item);
// The end of its sale to a player.
engine::DateTime CloseTime(const pmaster::ShopItem& item, BeginnerShopOpening opening);
bool IsOnSale(const pmaster::ShopItem& item, BeginnerShopOpening opening);  // now

// Whether it is paid with real money.
bool IsCashingRequired(const pmaster::ShopPayment& payment);

// Whether the player can still buy something of what only beginners are sold.
bool IsAnyBuyItemForBeginner(const app::StoredContext& player);

}  // namespace master
