// Purchases in the shop.

#include "pmaster/shop.pb.h"

#include "master/look_up.h"
#include "proto/shop.pb.h"
#include "world/advertisements.h"
#include "world/belongings.h"
#include "world/routes.h"

namespace world {
namespace {

void PayFor(Request& request, const pmaster::ShopItem& product, uint32_t quantity) {
  if (product.advertising_id() == 0) {
    const auto& payment = Existing(master::FirstWith<&pmaster::ShopPayment::shop_item_id>(product.id()));
    return Pay(request, static_cast<app::Currency>(payment.type()), uint64_t{payment.price()} * quantity,
               payment.item_id());
  }
  Require(quantity == 1, "an advertisement pays for one");
  CountAdvertisementView(request, product.advertising_id());
}

proto::ShopItemReceiveList Buy(Request& request) {
  constexpr uint32_t kMostAtOnce = 999;
  const auto& product = Existing(master::FirstWith<&pmaster::ShopItem::id>(request.Number("shop_item_id")));
  const uint32_t quantity = request.Number("quantity");
  Require(1 <= quantity && quantity <= kMostAtOnce, "'quantity' is out of range");
  if (!master::IsInPeriod(product, request.Now())) RefuseInReply(net::ApiErrorCode::ExpiredTimeError);

  auto& bought = (*request.Data().mutable_shop_item()->mutable_list())[product.id()];
  bought.set_shop_item_id(product.id());
  bought.set_purchase_count(bought.purchase_count() + quantity);
  bought.set_purchase_total_count(bought.purchase_total_count() + quantity);
  bought.set_purchased_at(request.Date());
  if (product.limit_count() != 0 && bought.purchase_count() > product.limit_count())
    RefuseInReply(net::ApiErrorCode::ShopLimitError);

  PayFor(request, product, quantity);
  proto::ShopItemReceiveList reply;
  reply.set_shopitemid(product.id());
  for (uint32_t i = 0; i < quantity; ++i)
    GrantGroup(request, product.reward_group_id(), reply.mutable_inventory_receive_list());
  return reply;
}

const Routes shopRoutes = {{"/shop/buy", Buy}};

}  // namespace
}  // namespace world
