/*
 * Runs a purchase as one coroutine: check that the item is sold, ask for quantity and payment,
 * check again, send the order, reload the guild's data and tell of a refusal. The currency and
 * price seen at the start are kept as a tag, against which both checks compare. A quantity of 0
 * stands for a no throughout the questions, so they need no other signal for cancelling.
 */
#include "features/economy/shop/purchase/shop_purchase.h"

#include "app/busy/shared_interactable_mask.h"
#include "features/economy/shop/purchase/shop_multiple_purchase_confirm_dialog_view.h"
#include "features/economy/shop/requests/guild_of_shop.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "master/queries/shops.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace economy {
namespace {

using app::Currency;
using engine::Task;

using PriceTag = std::pair<Currency, uint32_t>;
PriceTag TagOf(const ProductPurchaseNormal& purchase) { return {purchase.CurrencyType(), purchase.Price()}; }

bool IsSoldByCount(const ShopItem& item, Currency currency) {
  using Type = proto::ShopItemType;
  constexpr ShopItem::Type kCountable[] = {
      Type::Normal, Type::Guild, Type::GuildGift, Type::GuildFacilityShortenItem, Type::Boost, Type::GuildMasterShop};
  const auto shop = master::ShopMaster::FindByShopId(item.Master().shop_id());
  if (!shop || shop->quantity_input_dialog_flg() == 0) return false;
  const bool isPaidInOrbs = currency == Currency::RedOrb || currency == Currency::BlueOrb;
  // Among items priced in orbs only boosts can be counted; other types are bought one at a time
  // even if the shop's flag allows a quantity.
  if (isPaidInOrbs && item.ItemType() != Type::Boost) return false;
  return std::ranges::count(kCountable, item.ItemType()) > 0;
}

// Asks for the quantity; 0 if the player cancels.
Task<uint32_t> ChooseQuantity(ProductPurchasePtr purchase) {
  const ShopItemPtr item = purchase->Item();
  if (!IsSoldByCount(*item, purchase->CurrencyType())) return engine::Finished(1u);
  const uint64_t held = ui::HeldQuantity(purchase->Payment(1));
  const uint32_t most =
      std::min(MostToBuy(item->Master(), item->LimitPurchaseStock().purchasedCount, purchase->Price(), held),
               purchase->MostAtOnce());
  // With a `most` of 0 or 1 there is nothing to choose, so the dialog is skipped. The answer is
  // still 1, because 0 would read as a cancel.
  if (most < 2) return engine::Finished(1u);
  return ui::AskClosable<ShopMultiplePurchaseConfirmDialogView>([=](auto& view) { view.Setup(*item, most); });
}

// Asks for the quantity and the payment. Returns the quantity, or 0 if the player declines or can't pay.
Task<uint32_t> AskAboutPrice(ProductPurchasePtr purchase, scene::SceneNavigator navigator) {
  // Funds for a single unit are checked first, so a player who can't afford even one isn't asked
  // for a quantity.
  if (!co_await ui::CanPay(purchase->Payment(1), navigator)) co_return 0;
  const uint32_t quantity = co_await ChooseQuantity(purchase);
  if (quantity == 0) co_return 0;
  const auto answer = co_await ui::AskForPrice(
      {.body = purchase->ConfirmMessage(quantity), .payment = purchase->Payment(quantity), .shop = navigator});
  co_return answer ? quantity : 0;
}

// Reloads the guild's data. Also called after a refusal, since another member may have been faster.
Task<> RefreshGuild(ProductPurchasePtr purchase) {
  using Type = proto::ShopItemType;
  const auto userData = purchase->Item()->UserData();
  const auto type = purchase->Item()->ItemType();
  const bool isGuilds = type == Type::SpecialGuildBuff || type == Type::GuildBuffAll || type == Type::GuildMasterShop;
  if (isGuilds) co_await UpdateGuildShopItemList(userData);
  if (type == Type::Boost) co_await UpdateGvETop(userData);
}

// Whether the item is still sold at the shown price. Tells the player if it isn't.
Task<bool> IsSold(ProductPurchasePtr purchase, PriceTag shown) {
  // The text for an expired item replaces any other reason, and a changed price is told only when
  // nothing else stands in the way. A tag of RedOrb and 100 differs from RedOrb and 120, and also
  // from BlueOrb and 100.
  std::string refusal = purchase->Refusal();
  if (purchase->Item()->IsExpired()) refusal = app::Term("Shop/ExpiredPurchaseFailure");
  if (refusal.empty() && TagOf(*purchase) != shown) refusal = app::Term("Shop/PriceChanged");
  if (!refusal.empty()) co_await ui::Inform(refusal);
  co_return refusal.empty();
}

}  // namespace

Task<std::optional<ProductPurchaseResult>> RunPurchase(ProductPurchasePtr purchase, scene::SceneNavigator navigator) {
  const PriceTag shown = TagOf(*purchase);
  if (!co_await IsSold(purchase, shown)) co_return std::nullopt;
  const uint32_t quantity = purchase->IsFree() ? 1 : co_await AskAboutPrice(purchase, std::move(navigator));
  // The dialogs may stay open for long while the item expires or its price changes, so the check
  // is repeated right before the order.
  if (quantity == 0 || !co_await IsSold(purchase, shown)) co_return std::nullopt;

  std::optional<ProductPurchaseResult> result;
  std::string refusal;
  try {
    // The lock lives only in this block, so it is gone before the refusal dialog below needs a
    // tap.
    const auto lock = app::LockInput();
    result = co_await purchase->Purchase(quantity);
  } catch (const ShopPurchaseFailureError& failure) {
    // C++ allows no co_await inside a catch handler, so the text is kept and shown after the
    // reload.
    refusal = failure.what();
  }
  try {
    co_await RefreshGuild(purchase);
  } catch (const engine::Cancelled&) {
    // The reload was refused, and the player was told so. The purchase isn't affected.
  }
  if (!result) co_await ui::Inform(refusal);
  co_return result;
}

}  // namespace economy
