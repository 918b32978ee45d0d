// The catalogue: which tabs a shop has now, and what each of them sells. Once made it stays as it is; only its items
// follow the time and the player's purchases.

#pragma once

#include "features/economy/shop/rules/shop_item.h"
#include "schema/enumeration.h"

namespace economy {

// A picture on the pickup tab that leads to an item or a link.
struct ShopItemBanner {
  ShopItemPtr item;    // null for a link
  std::string target;  // the link
  assets::AssetPath picture;
};

// One tab of the shop.
struct ShopList {
  uint32_t ShopId() const { return master->id(); }
  ShopItem::Category SubCategory() const { return schema::Known<ShopItem::Category>(master->sub_category()); }
  std::string SubCategoryName() const;
  bool HasItemNewerThan(engine::DateTime checkedAt) const { return newestOpenDate > checkedAt; }

  const pmaster::Shop* master;
  std::vector<ShopItemPtr> items = {};  // in display order
  std::vector<ShopItemBanner> banners = {};
  engine::DateTime newestOpenDate = {};
};

class Shop {
 public:
  // Rows that can't be shown are logged and left out.
  Shop(master::Rows<pmaster::Shop> rows, std::shared_ptr<ShopUserData> userData);

  const std::vector<ShopList>& ShopLists() const { return lists; }
  const ShopList* FindShopList(uint32_t shopId) const;  // null if it has no such tab
  ShopItemPtr FindShopItemByShopItemId(uint32_t shopItemId) const;

 private:
  ShopList CreateList(const pmaster::Shop& row) const;
  ShopList CreateSpecialSale(const pmaster::Shop& row) const;
  ShopList CreatePickup(const pmaster::Shop& row) const;

  std::shared_ptr<ShopUserData> userData;
  std::vector<ShopList> lists;
};

}  // namespace economy
