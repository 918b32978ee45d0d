// What the housing shop lists, and what of it can be bought.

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

// One row of the shop. It reads the stored data when asked.
class RorizShopItem {
 public:
  // Throws InvalidOperation if the row gives no item, or has neither a price nor an advertisement.
  RorizShopItem(const app::StoredContext& stored, const pmaster::ShopItem& row);

  const pmaster::ShopItem& Master() const { return *row; }
  const pmaster::Item& Goods() const { return *goods; }
  // Null for what is paid by watching an advertisement.
  const pmaster::ShopPayment* Payment() const { return payment; }
  economy::Advertisement Advertisement() const;
  // The furniture type or summon-item size of the goods; 0 for lights.
  uint32_t HousingType() const;

  // A summon item that the player got elsewhere counts as bought once.
  uint32_t PurchaseCount() const;
  bool IsPurchased() const;  // up to its limit
  bool IsSoldOut() const;    // or no advertisement is left
  // "Hot", "New"; empty without a current label.
  std::string LabelText() const;
  // Why it is locked; empty if it isn't.
  std::string GetTextRestriction() const;
  // At least 1. Only the housing coins buy several at once.
  uint32_t MostAtOnce() const;

 private:
  const app::StoredContext* stored;
  const pmaster::ShopItem* row;
  const pmaster::Item* goods;
  const pmaster::ShopPayment* payment = nullptr;
};

struct RorizShopRepository {
  // The highest priority first.
  static master::List<pmaster::Shop> Shops();
  // What is on sale now, sold-out rows last. `housingType` filters furniture and summon items. Rows that are no
  // housing offer are logged and left out.
  static std::vector<RorizShopItem> FindItems(const app::StoredContext& stored, const pmaster::Shop& shop,
                                              uint32_t housingType);
};

struct RorizShopAdvertisementBadge {
  static bool IsShow();
  static void Showed();
  static rx::Observable<rx::Unit> ObserveUpdate();
};

}  // namespace home
