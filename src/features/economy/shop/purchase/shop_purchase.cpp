#include "features/economy/shop/purchase/shop_purchase.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/stored_data/stored_context.h"
#include "features/economy/shop/purchase/purchase_questions.h"
#include "features/economy/shop/requests/guild_of_shop.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "master/queries/shops.h"
#include "proto/user_data.pb.h"
#include "ui/alerts/alert_dialog.h"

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

// Blue orbs add what red ones lack. Nobody spends them without having been asked.
Task<bool> AgreesToPay(ProductPurchasePtr purchase, uint32_t quantity) {
  const uint64_t price = uint64_t{purchase->Price()} * quantity;
  const bool isCovered = purchase->CurrencyType() != Currency::RedOrb ||
                         app::StoredContext::Instance().Get<proto::Currency>()->red_orb() >= price;
  if (!isCovered && !co_await ConfirmOrbConsumption(static_cast<uint32_t>(price))) co_return false;
  co_return co_await ui::Confirm(purchase->ConfirmMessage(quantity));
}

// How many the player takes at the price that was shown; 0 if they don't, or can't.
Task<uint32_t> AskAboutPrice(ProductPurchasePtr purchase, scene::SceneNavigator navigator) {
  const uint64_t held = purchase->HeldQuantity();
  if (held < purchase->Price()) {
    co_await TellShortage(purchase, navigator);
    co_return 0;
  }
  const uint32_t quantity = co_await ChooseQuantity(purchase, held);
  if (quantity == 0 || !co_await AgreesToPay(purchase, quantity)) co_return 0;
  co_return quantity;
}

// Also after a refusal, which often means that another member was faster.
Task<> RefreshGuild(ProductPurchasePtr purchase) {
  using Type = proto::ShopItemType;
  const auto userData = purchase->Item()->UserData();
  const auto type = purchase->Item()->ItemType();
  const bool isGuilds = type == Type::SpecialGuildBuff || type == Type::GuildBuffAll || type == Type::GuildMasterShop;
  if (isGuilds) co_await UpdateGuildShopItemList(userData);
  if (type == Type::Boost) co_await UpdateGvETop(userData);
  if (purchase->CurrencyType() == Currency::GuildSandStar) co_await UpdateGuildDetail(userData);
}

// Why it can't be bought any more as it was shown; empty if it can.
std::string ChangeSince(const ProductPurchaseNormal& purchase, const PriceTag& shown) {
  if (purchase.Item()->IsExpired()) return app::Term("Shop/ExpiredPurchaseFailure");
  if (const std::string refusal = purchase.Refusal(); !refusal.empty()) return refusal;
  return TagOf(purchase) == shown ? "" : app::Term("Shop/PriceChanged").ToString();
}

}  // namespace

Task<std::optional<ProductPurchaseResult>> RunPurchase(ProductPurchasePtr purchase, scene::SceneNavigator navigator) {
  if (const std::string refusal = purchase->Refusal(); !refusal.empty()) {
    co_await ui::Inform(refusal);
    co_return std::nullopt;
  }
  const PriceTag shown = TagOf(*purchase);
  const uint32_t quantity = purchase->IsFree() ? 1 : co_await AskAboutPrice(purchase, std::move(navigator));
  if (quantity == 0) co_return std::nullopt;
  if (const std::string change = ChangeSince(*purchase, shown); !change.empty()) {
    co_await ui::Inform(change);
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
  try {
    co_await RefreshGuild(purchase);
  } catch (const engine::Cancelled&) {
    // The player was told. What they have bought is theirs all the same.
  }
  if (!result) co_await ui::Inform(refusal);
  co_return result;
}

}  // namespace economy
