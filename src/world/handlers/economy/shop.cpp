// Purchases in the shop. Limits, free purchases, steps and prices follow the client's own rules.

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/economy/shop/rules/purchase_stocks.h"
#include "features/economy/shop/rules/shop_item_gacha.h"
#include "features/economy/shop/rules/shop_payment.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "pmaster/shop.pb.h"
#include "pmisc/guild.pb.h"
#include "pmisc/guild_facility.pb.h"
#include "proto/shop.pb.h"
#include "world/advertisements.h"
#include "world/belongings.h"
#include "world/handlers/economy/guild_shop.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/economy/shop_packs.h"
#include "world/handlers/economy/vip.h"
#include "world/handlers/guild/guilds.h"
#include "world/notices.h"
#include "world/people.h"
#include "world/routes.h"

namespace world {
namespace {

using economy::ShopItemGacha;

// A purchase, with the counts of the player's earlier ones.
struct Order {
  const pmaster::ShopItem& product;
  uint32_t quantity;
  economy::ShopItemFreePurchaseStock free;
  economy::ShopItemLimitPurchaseStock limit;
  std::optional<ShopItemGacha> gacha;

  bool IsFree() const { return free.canPurchase && quantity == 1; }
};

bool IsOnSale(Request& request, const pmaster::ShopItem& product) {
  if (product.type() != proto::ShopItemType::SpecialSale) return master::IsInPeriod(product, request.Now());
  return economy::GetSpecialSaleId(ToStoredContext(request.Data()), product.id()) != 0;
}

economy::PurchaseHistory HistoryOf(const auto& record) {
  return {record.purchase_count(),
          app::AppDateTime::TryParseDateTime(record.purchased_at()).value_or(engine::DateTime())};
}

economy::PurchaseHistory HistoryOf(Request& request, const pmaster::ShopItem& product) {
  if (product.type() == proto::ShopItemType::GuildMasterShop) return HistoryOf(GuildRecord(request, product));
  const auto& bought = request.Data().shop_item().list();
  const auto record = bought.find(product.id());
  return record == bought.end() ? economy::PurchaseHistory() : HistoryOf(record->second);
}

Order ReadOrder(Request& request) {
  constexpr uint32_t kMostAtOnce = 999;
  const auto& product = Existing(master::Find<pmaster::ShopItem>(request.Number("shop_item_id")));
  const uint32_t quantity = request.Number("quantity");
  Require(1 <= quantity && quantity <= kMostAtOnce, "'quantity' is out of range");
  if (!IsOnSale(request, product)) RefuseInReply(net::ApiErrorCode::ExpiredTimeError);
  RequireCustomer(request, product);
  if (!IsReleased(request, product) || !IsForVipRank(request, product))
    RefuseInReply(net::ApiErrorCode::ShopConditionError);

  const economy::PurchaseHistory history = HistoryOf(request, product);
  return {product,
          quantity,
          {product, history, request.Now()},
          {product, history, request.Now()},
          ShopItemGacha::Create(product, history.purchasedCount, master::FindSpecialItemConfigList(product))};
}

void PayFor(Request& request, const Order& order) {
  if (order.IsFree()) return;
  if (order.product.advertising_id() != 0) {
    Require(order.quantity == 1, "an advertisement pays for one");
    return CountAdvertisementView(request, order.product.advertising_id());
  }
  const auto held = [&request](const pmaster::ShopPayment& row) {
    return HeldQuantity(request, static_cast<app::Currency>(row.type()), row.item_id());
  };
  const auto& row = economy::ShopPayment::Choose(order.product.id(), held);
  const economy::ShopPayment payment(row, order.gacha ? order.gacha->CurrentGachaConfig() : nullptr);
  const uint64_t price = uint64_t{payment.ViewPrice()} * order.quantity;
  Pay(request, payment.ViewCurrencyType(), price, row.item_id());
}

void Deliver(Request& request, const Order& order, proto::ShopItemReceiveList& reply) {
  auto* const received = reply.mutable_inventory_receive_list();
  const auto* const step = order.gacha ? order.gacha->CurrentGachaConfig() : nullptr;
  const uint32_t draws = step ? step->param2() : order.gacha ? std::stoul(order.gacha->CountText()) : order.quantity;
  for (uint32_t i = 0; i < draws; ++i) GrantGroup(request, order.product.reward_group_id(), received);
  if (!step) return;
  if (step->param3() != 0) GrantGroup(request, step->param3(), received);
  if (step->param4() != 0) GrantGroup(request, step->param4(), received);
}

// One present for each reward, however many were bought.
void SendGift(Request& request, const Order& order, uint64_t playerId) {
  for (auto reward : DrawRewards(request, order.product.reward_group_id())) {
    reward.set_quantity(reward.quantity() * order.quantity);
    SendPresentTo(request, playerId, reward, "", proto::PresentBoxSenderCategory::UserGift);
  }
  TellOf(request, proto::PushNotificationGenericType::ShopGift, request.PlayerId(), playerId);
}

void SendToMember(Request& request, const Order& order) {
  const uint64_t receiver = request.Id("to_player_id");
  Require(receiver != request.PlayerId(), "a gift is for somebody else");
  if (request.DataOf(receiver).guild_info().guild_id() != GuildOfPlayer(request).id())
    RefuseInReply(net::ApiErrorCode::OtherGuildMemberError);
  SendGift(request, order, receiver);
}

void SendToOtherMembers(Request& request, const Order& order) {
  for (const uint64_t id : MemberIds(request, GuildOfPlayer(request).id()))
    if (id != request.PlayerId()) SendGift(request, order, id);
}

proto::ShopItemReceiveList Buy(Request& request) {
  const Order order = ReadOrder(request);
  const uint32_t count = order.limit.purchasedCount + order.quantity;
  const bool isBeyondLimit = !order.limit.isUnlimited && count > order.limit.maxPurchaseCount;
  if ((isBeyondLimit && !order.IsFree()) || (order.gacha && !order.gacha->CanPurchase()))
    RefuseInReply(net::ApiErrorCode::ShopLimitError);
  proto::ShopItemReceiveList reply;
  reply.set_shopitemid(order.product.id());
  if (BuyBuff(request, order.product)) return reply;
  PayFor(request, order);

  auto& bought = (*request.Data().mutable_shop_item()->mutable_list())[order.product.id()];
  const auto* const step = order.gacha ? order.gacha->CurrentGachaConfig() : nullptr;
  bought.set_shop_item_id(order.product.id());
  bought.set_purchase_total_count(bought.purchase_total_count() + order.quantity);
  if (!StartPack(request, order.product, bought)) {
    bought.set_purchase_count(step ? step->seq_id() : count);
    bought.set_purchased_at(request.Date());
  }
  if (order.product.type() == proto::ShopItemType::GuildMasterShop) {
    auto& record = GuildRecord(request, order.product);
    record.set_purchase_count(count);
    record.set_purchased_at(request.Date());
  }

  reply.set_is_free(order.IsFree());
  if (order.product.type() == proto::ShopItemType::Boost) {
    StartContestBoost(request, order.product, order.quantity);
    return reply;
  }
  if (order.product.type() == proto::ShopItemType::GuildGift) {
    SendToMember(request, order);
    return reply;
  }
  if (order.product.type() == proto::ShopItemType::GuildMasterShop) SendToOtherMembers(request, order);
  Deliver(request, order, reply);
  if (order.product.bonus_mileage() != 0)
    *reply.add_bonus_receive_list() = Grant(request, proto::RewardItemCategory::Mileage, order.product.bonus_mileage());
  const bool isFirstPurchase = bought.purchase_total_count() == order.quantity;
  if (isFirstPurchase && order.product.first_buy_reward_group_id() != 0)
    GrantGroup(request, order.product.first_buy_reward_group_id(), reply.mutable_inventory_receive_list());
  return reply;
}

proto::ShopTopResponse EnterShop(Request& request) {
  UpdatePacks(request);
  return {};
}

const Routes shopRoutes = {{"/shop/buy", Buy}, {"/shop/top", EnterShop}};

}  // namespace
}  // namespace world
