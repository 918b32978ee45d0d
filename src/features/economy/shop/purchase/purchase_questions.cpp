/*
 * Turns the dialogs around a payment into plain answers: a shortage is told and may end in a jump
 * to another scene, the use of orbs becomes yes or no, and the choice of a quantity becomes a
 * number. The orb dialog is also installed as the general way to ask for blue orbs.
 */
#include "features/economy/shop/purchase/purchase_questions.h"

#include "features/economy/shop/purchase/shop_confirm_payment_orb_consumption_view.h"
#include "features/economy/shop/purchase/shop_multiple_purchase_confirm_dialog_view.h"
#include "master/master_util.h"
#include "master/queries/shops.h"
#include "pmaster/item.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/currency_dialog.h"
#include "ui/confirmations/shortage.h"
#include "ui/dialogs/open_closable.h"
#include "ui/dialogs/until_closed.h"

namespace economy {

using app::Term;

engine::Task<> TellShortage(ProductPurchasePtr purchase, scene::SceneNavigator navigator) {
  // A price paid in items ends here with the item's name in the message; the lookup by currency
  // below is only for prices without such an item.
  if (const auto item = purchase->Item()->Payment().ViewItem())
    co_return co_await ui::Inform(
        Term("Shop/PurchaseUnavailableErrorItem", master::MasterUtil::GetText(item->text_name())));

  const ui::Shortage& shortage = ui::FindShortage(purchase->CurrencyType(), /*isInShop=*/true);
  // Without a scene there is nowhere to lead, so the player is only told. Otherwise the jump needs
  // a yes.
  if (!shortage.scene) co_return co_await ui::Inform(shortage.body);
  if (co_await ui::Confirm(shortage.body, shortage.jump)) navigator.JumpScene(shortage.scene, shortage.SceneArg());
}

engine::Task<bool> ConfirmOrbConsumption(uint32_t price) {
  const auto answer = co_await ui::AnswerOf(OpenOrbConsumption(price));
  co_return answer.has_value();
}

void UseOrbConsumptionEverywhere() {
  // The callback captures nothing, so it can be kept after this function returns; each question
  // brings its own price and callbacks.
  ui::UseAskForBlueOrbs([](uint32_t price, std::function<void()> positive, std::function<void()> negative) {
    return ui::Owned(OpenOrbConsumption(price, std::move(positive), std::move(negative)));
  });
}

engine::Task<uint32_t> AskPurchaseQuantity(ShopItemPtr item, uint32_t most) {
  // Capturing the shared pointer by value keeps the item alive until Setup has read it.
  return ui::AskClosable<ShopMultiplePurchaseConfirmDialogView>([item, most](auto& view) { view.Setup(*item, most); });
}

}  // namespace economy
