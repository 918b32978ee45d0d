#include "features/economy/shop/purchase/purchase_questions.h"

#include "features/economy/shop/purchase/shop_confirm_payment_orb_consumption_view.h"
#include "features/economy/shop/purchase/shop_multiple_purchase_confirm_dialog_view.h"
#include "master/master_util.h"
#include "master/queries/shops.h"
#include "pmaster/item.pb.h"
#include "scene/args/economy_args.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/currency_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace economy {
namespace {

using app::Currency;
using app::Term;

// What the player hears who has too little, and where there is more.
struct Shortage {
  Currency currency;
  app::LocalizedFormatString body;
  app::LocalizedFormatString jump = {};
  const char* scene = nullptr;
  proto::ShopSubCategory::Enum shelf = proto::ShopSubCategory::None;
};

const Shortage& FindShopShortage(Currency currency) {
  using Shelf = proto::ShopSubCategory;
  static const Shortage all[] = {
      {Currency::RedOrb, Term("Shop/PurchaseUnavailableErrorOrb"), Term("OK"), "shop", Shelf::Orb},
      {Currency::BlueOrb, Term("Shop/PurchaseUnavailableErrorOrb"), Term("OK"), "shop", Shelf::Orb},
      {Currency::Dodo, Term("Dialog/NotEnoughDodo")},
      {Currency::YellPoint, Term("Dialog/NotEnoughYell"), Term("Dialog/ToFriend"), "friend"},
      {Currency::Topaz, Term("Dialog/NotEnoughTopaz"), Term("Dialog/ToShop"), "shop", Shelf::Orb},
      {Currency::Mileage, Term("Dialog/NotEnoughMileage"), Term("Dialog/ToShop"), "shop", Shelf::Gacha},
      {Currency::GuildCoin, Term("Shop/PurchaseUnavailableErrorGuildCoin")},
      {Currency::GuildSandStar, Term("Shop/PurchaseUnavailableErrorSandOfStar")},
  };
  const auto* const found = std::ranges::find(all, currency, &Shortage::currency);
  if (found == std::end(all))
    throw engine::ArgumentError("Not Support CurrencyType:" + engine::EnumName(currency), "currency");
  return *found;
}

}  // namespace

engine::Task<> TellShortage(ProductPurchasePtr purchase, scene::SceneNavigator navigator) {
  if (const auto item = purchase->Item()->Payment().ViewItem())
    co_return co_await ui::Inform(
        Term("Shop/PurchaseUnavailableErrorItem", master::MasterUtil::GetText(item->text_name())));

  const Shortage& shortage = FindShopShortage(purchase->CurrencyType());
  if (!shortage.scene) co_return co_await ui::Inform(shortage.body);
  if (!co_await ui::Confirm(shortage.body, shortage.jump)) co_return;
  std::shared_ptr<scene::ShopSceneParameter> shelf;
  if (shortage.shelf != proto::ShopSubCategory::None) {
    shelf = std::make_shared<scene::ShopSceneParameter>();
    shelf->viewSubCategory = shortage.shelf;
  }
  navigator.JumpScene(shortage.scene, shelf);
}

engine::Task<bool> ConfirmOrbConsumption(uint32_t price) {
  const auto answer = co_await ui::AnswerOf(OpenOrbConsumption(price));
  co_return answer.has_value();
}

void UseOrbConsumptionEverywhere() {
  ui::UseAskForBlueOrbs([](uint32_t price, std::function<void()> positive, std::function<void()> negative) {
    return ui::Owned(OpenOrbConsumption(price, std::move(positive), std::move(negative)));
  });
}

engine::Task<uint32_t> AskPurchaseQuantity(ShopItemPtr item, uint32_t most) {
  ui::ClosableDialog<ShopMultiplePurchaseConfirmDialogView>::Builder builder(
      ui::ResidentView<ShopMultiplePurchaseConfirmDialogView>(),
      [item, most](ShopMultiplePurchaseConfirmDialogView& view) { view.Setup(*item, most); });
  return ui::AnswerOf(builder.SetSpawner(ui::NoObjectPooling).BuildOnWindow());
}

}  // namespace economy
