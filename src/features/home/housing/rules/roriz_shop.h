// The goods of the housing shop, with their conditions.

#pragma once

#include <string>
#include <vector>

#include "features/economy/passes/rules/advertisement.h"
#include "master/look_up.h"

namespace app {
class StoredContext;
}  // namespace app

namespace pmaster {
class Item;
class Shop;
class ShopItem;
class ShopPayment;
}  // namespace pmaster

namespace home {

// A row of the shop. It reads the current stored data on each call.
class RorizShopItem {
 public:
  // Throws InvalidOperation if the row has no goods, or neither a price nor an advertisement.
  RorizShopItem(const app::StoredContext& stored, const pmaster::ShopItem& row);

  const pmaster::ShopItem& Master() const { return *row; }
  const pmaster::Item& Goods() const { return *goods; }
  // Null if the player pays by watching an advertisement.
  const pmaster::ShopPayment* Payment() const { return payment; }
  economy::Advertisement Advertisement() const;
  // Returns the furniture type or the summon item's size; 0 for lights.
  uint32_t HousingType() const;

  // Furniture and summon items from other sources count as bought once.
  uint32_t PurchaseCount() const;
  bool IsPurchased() const;  // up to the limit
  bool IsSoldOut() const;    // also true if no advertisement is left
  // Returns a label such as "Popular" or "New"; empty if there is none.
  std::string LabelText() const;
  // Returns the condition of a locked row; empty if it isn't locked.
  std::string GetTextRestriction() const;
  // Returns how many can be bought at once, at least 1. More than one is possible only for the housing coins.
  uint32_t MostAtOnce() const;

 private:
  const app::StoredContext* stored;
  const pmaster::ShopItem* row;
  const pmaster::Item* goods;
  const pmaster::ShopPayment* payment = nullptr;
};

struct RorizShopRepository {
  // Sorted by priority, the highest first.
  static master::List<pmaster::Shop> Shops();
  // Returns the rows on sale, with sold-out ones last. `housingType` filters furniture and summon items. Invalid rows
  // are logged and left out.
  static std::vector<RorizShopItem> FindItems(const app::StoredContext& stored, const pmaster::Shop& shop,
                                              uint32_t housingType);
};

struct RorizShopAdvertisementBadge {
  static bool IsShow();
  static void Showed();
  static rx::Observable<rx::Unit> ObserveUpdate();
};

}  // namespace home
