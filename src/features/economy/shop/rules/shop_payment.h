// The price of a shop item. It may be offered for several currencies; the first that the player has enough of
// counts.

#pragma once

#include <functional>
#include <string>

#include "app/currency.h"
#include "master/master_data.h"

namespace pmaster {
class Item;
class ShopPayment;
class SpecialItemConfig;
}  // namespace pmaster

namespace economy {

class ShopPayment {
 public:
  // `held` tells how much there is of a row's currency. Where none is enough, the row that is tried last. Throws
  // ArgumentError for an item without a price.
  static const pmaster::ShopPayment& Choose(uint32_t shopItemId,
                                            const std::function<uint64_t(const pmaster::ShopPayment&)>& held);

  // A step of a gacha has a price of its own.
  ShopPayment(const pmaster::ShopPayment& row, const pmaster::SpecialItemConfig* step);

  const pmaster::ShopPayment& Master() const { return *row; }
  app::Currency ViewCurrencyType() const;
  uint32_t ViewPrice() const { return price; }
  std::string ViewPriceString() const;  // "1,200"

  // The item that is paid with; null for other currencies.
  master::RowPtr<pmaster::Item> ViewItem() const;

 private:
  const pmaster::ShopPayment* row;
  uint32_t price;
};

}  // namespace economy
