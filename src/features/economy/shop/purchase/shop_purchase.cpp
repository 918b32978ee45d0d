#include "features/economy/shop/purchase/shop_purchase.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/stored_data/stored_context.h"
#include "features/economy/shop/purchase/purchase_questions.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "master/queries/shops.h"
#include "proto/user_data.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace economy {
namespace {

using app::Currency;
using engine::Task;

bool IsSoldByCount(const ShopItem& item, Currency currency) {
  using Type = proto::ShopItemType;
  constexpr ShopItem::Type kCountable[] = {
      Type::Normal, Type::Guild, Type::GuildGift, Type::GuildFacilityShortenItem, Type::Boost, Type::GuildMasterShop};
  const auto shop = master::ShopMaster::FindByShopId(item.Master().shop_id());
  if (!shop || shop->quantity_input_dialog_flg() == 0) return false;
  const bool isPaidInOrbs = currency == Currency::RedOrb || currency == Currency::BlueOrb;
  if (isPaidInOrbs && item.ItemType() != Type::Boost) return false;
  return std::ranges::count(kCountable, item.ItemType()) > 0;
}

// 0 if the player doesn't want any.
Task<uint32_t> ChooseQuantity(ProductPurchasePtr purchase, uint64_t held) {
  const ShopItemPtr item = purchase->Item();
  if (!IsSoldByCount(*item, purchase->CurrencyType())) return engine::Finished(1u);
  const uint32_t most =
      std::min(MostToBuy(item->Master(), item->LimitPurchaseStock().purchasedCount, purchase->Price(), held),
               purchase->MostAtOnce());
  return most < 2 ? engine::Finished(1u) : AskPurchaseQuantity(item, most);
}

bool NeedsBlueOrbs(const ProductPurchaseNormal& purchase) {
  return purchase.CurrencyType() == Currency::RedOrb &&
         app::StoredContext::Instance().Get<proto::Currency>()->red_orb() < purchase.Price();
}

// How many the player takes at the price that was shown; 0 if they don't, or can't.
Task<uint32_t> AskAboutPrice(ProductPurchasePtr purchase, scene::SceneNavigator navigator) {
  const uint64_t held = purchase->HeldQuantity();
  if (held < purchase->Price()) {
    co_await TellShortage(purchase, navigator);
    co_return 0;
  }
  if (NeedsBlueOrbs(*purchase) && !co_await ConfirmOrbConsumption(purchase->Price())) co_return 0;
  const uint32_t quantity = co_await ChooseQuantity(purchase, held);
  if (quantity == 0 || !co_await ui::Confirm(purchase->ConfirmMessage(quantity))) co_return 0;
  co_return quantity;
}

// Also after a refusal, which often means that another member was faster.
Task<> RefreshGuild(ProductPurchasePtr purchase) {
  using Type = proto::ShopItemType;
  const auto userData = purchase->Item()->UserData();
  const auto type = purchase->Item()->ItemType();
  const bool isGuilds = type == Type::SpecialGuildBuff || type == Type::GuildBuffAll || type == Type::GuildMasterShop;
  if (isGuilds) co_await userData->UpdateGuildShopItemList();
  if (type == Type::Boost) co_await userData->UpdateGvETop();
  if (purchase->CurrencyType() == Currency::GuildSandStar) co_await userData->UpdateGuildDetail();
}

}  // namespace

Task<std::optional<ProductPurchaseResult>> RunPurchase(ProductPurchasePtr purchase, scene::SceneNavigator navigator) {
  const ShopItemPtr item = purchase->Item();
  if (const std::string refusal = purchase->Refusal(); !refusal.empty()) {
    co_await ui::Inform(refusal);
    co_return std::nullopt;
  }
  const uint32_t quantity =
      item->FreePurchaseStock().canPurchase ? 1 : co_await AskAboutPrice(purchase, std::move(navigator));
  if (quantity == 0) co_return std::nullopt;
  if (item->IsExpired()) {
    co_await ui::Inform(app::Term("Shop/ExpiredPurchaseFailure"));
    co_return std::nullopt;
  }

  std::optional<ProductPurchaseResult> result;
  std::string refusal;
  try {
    const auto lock = app::LockInput();
    result = co_await purchase->Purchase(quantity);
  } catch (const ShopPurchaseFailureError& failure) {
    refusal = failure.what();
  }
  co_await RefreshGuild(purchase);
  if (!result) co_await ui::Inform(refusal);
  co_return result;
}

}  // namespace economy
