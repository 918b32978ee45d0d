#include "features/economy/shop/rules/shop_payment.h"

#include "app/stored_data/owned_quantity.h"
#include "app/text/number_text.h"
#include "engine/errors.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "pmaster/item.pb.h"
#include "pmaster/shop.pb.h"
#include "pmisc/guild.pb.h"
#include "proto/enum_reward.pb.h"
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

uint64_t ShopPayment::GetCurrencyQuantity(const app::StoredContext& stored, const pmisc::Guild* guild,
                                          const pmaster::ShopPayment& payment) {
  using Payment = proto::PaymentType;
  const auto currency = schema::Known<Payment::Enum>(payment.type());
  switch (currency) {
    case Payment::GuildDodo:
    case Payment::GuildSandStar:
    case Payment::GuildSandMoon:
      return guild ? master::GetCurrencyQuantity(*guild, currency).value_or(0) : 0;
    case Payment::Item:
      return app::GetItemQuantity(stored, proto::RewardItemCategory::Item, payment.item_id());
    default:
      return app::GetQuantity(stored, currency).value_or(0);
  }
}

ShopPayment::ShopPayment(const pmaster::ShopPayment& row, const pmaster::SpecialItemConfig* step)
    : row(&row), price(step ? step->price() : row.price()) {}

app::Currency ShopPayment::ViewCurrencyType() const { return schema::Known<app::Currency>(row->type()); }

std::string ShopPayment::ViewPriceString() const { return app::ToCommaString(price); }

master::RowPtr<pmaster::Item> ShopPayment::ViewItem() const {
  return ViewCurrencyType() == app::Currency::Item ? master::Find<pmaster::Item>(row->item_id()) : nullptr;
}

}  // namespace economy
