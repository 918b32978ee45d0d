#include "features/economy/shop/purchase/guild_purchases.h"

#include "features/economy/shop/rules/guild_buff.h"
#include "features/economy/shop/rules/gve_boost.h"
#include "net/api/shop_api.h"
#include "proto/nocontent.pb.h"

namespace economy {

using app::Term;

std::string ProductPurchaseGuildGift::ConfirmMessage(uint32_t quantity) const {
  return quantity > 1 ? Term("Shop/GiftMultiConfirm", Item()->Name(), quantity, receiver.nickname())
                      : Term("Shop/GiftConfirm", Item()->Name(), receiver.nickname());
}

std::string ProductPurchaseGuildBuff::ConfirmMessage(uint32_t) const {
  return Term("Shop/PurchaseConfirm", NameWithLevel(*Item()));
}

uint32_t ProductPurchaseGuildBuffLevelUp::Price() const { return GuildBuff(*Item()).LevelUpPrice(); }

std::string ProductPurchaseGuildBuffLevelUp::ConfirmMessage(uint32_t) const {
  return Term("Guild/GuildShopConfirmBuffLevelUp", Item()->Name());
}

engine::Task<ProductPurchaseResult> ProductPurchaseGuildBuffLevelUp::Purchase(uint32_t) const {
  const auto reply = co_await net::ShopApi::BuffUpAsync(Item()->Id(), GuildBuff(*Item()).level);
  ThrowIfRefused(reply->error());
  co_return ProductPurchaseResult{.item = Item(), .isRaised = true};
}

uint32_t ProductPurchaseGuildAllBuff::Price() const { return IdleBuffsPrice(*Item()); }

std::string ProductPurchaseGuildAllBuff::ConfirmMessage(uint32_t) const { return Term("Guild/AllBuffPurchaseConfirm"); }

std::string ProductPurchaseGvEBoost::Refusal() const { return GvEBoost(*Item()).Refusal(); }

uint32_t ProductPurchaseGvEBoost::MostAtOnce() const {
  const GvEBoost boost(*Item());
  return boost.IsAssultOrder() ? 1 : boost.CountUntilRoundEnd();
}

std::string ProductPurchaseGvEBoost::ConfirmMessage(uint32_t quantity) const {
  return GvEBoost(*Item()).IsAssultOrder() ? Term("Shop/AssultOrderPurchaseConfirm", Item()->Name())
                                           : ProductPurchaseNormal::ConfirmMessage(quantity);
}

}  // namespace economy
