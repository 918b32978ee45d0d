#include "features/economy/shop/rules/shop_payment.h"

#include "app/text/number_text.h"
#include "engine/errors.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "pmaster/item.pb.h"
#include "pmaster/shop.pb.h"
#include "schema/enumeration.h"

namespace economy {

const pmaster::ShopPayment& ShopPayment::Choose(uint32_t shopItemId,
                                                const std::function<uint64_t(const pmaster::ShopPayment&)>& held) {
  const auto byPriority =
      master::SortedBy<&pmaster::ShopPayment::priority>(master::ShopPaymentMaster::FindAllById(shopItemId));
  if (byPriority.empty())
    throw engine::ArgumentError("The shop item " + std::to_string(shopItemId) + " has no price.", "shopItemId");
  const auto affordable = std::ranges::find_if(byPriority, [&](const auto* row) { return held(*row) >= row->price(); });
  return affordable == byPriority.end() ? *byPriority.back() : **affordable;
}

ShopPayment::ShopPayment(const pmaster::ShopPayment& row, const pmaster::SpecialItemConfig* step)
    : row(&row), price(step ? step->price() : row.price()) {}

app::Currency ShopPayment::ViewCurrencyType() const { return schema::Known<app::Currency>(row->type()); }

std::string ShopPayment::ViewPriceString() const { return app::ToCommaString(price); }

master::RowPtr<pmaster::Item> ShopPayment::ViewItem() const {
  return ViewCurrencyType() == app::Currency::Item ? master::Find<pmaster::Item>(row->item_id()) : nullptr;
}

}  // namespace economy
