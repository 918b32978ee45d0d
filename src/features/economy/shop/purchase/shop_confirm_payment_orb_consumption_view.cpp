/*
 * Shows what a price takes from the player's orbs and waits for a yes or no. ConfirmOrbConsumption
 * opens the dialog, whose Setup reads the stored orbs and simulates the payment; the positive
 * button sends a result, and the awaited answer tells whether one came.
 */
#include "features/economy/shop/purchase/shop_confirm_payment_orb_consumption_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace economy {

void ShopConfirmPaymentOrbConsumptionView::Created() {
  subscriptions << ObservePositiveClicked().Subscribe([this](auto) { SendResult(); });
}

void ShopConfirmPaymentOrbConsumptionView::Setup(uint32_t price) {
  const common::OrbQuantity held =
      common::OrbQuantitiesByStoredContext(app::StoredContext::Instance()).GetOrbQuantity();
  const common::OrbQuantity spent = common::OrbPaymentSimulation::Simulate(held, price).Difference();
  // Free in a label's name goes with red orbs and Payment with blue; mixing them up would misstate
  // what is spent.
  possessionFreeOrbCountText->SetText(app::ToCommaString(held.red));
  possessionPaymentOrbCountText->SetText(app::ToCommaString(held.blue));
  consumeFreeOrbCountText->SetText(app::ToCommaString(spent.red));
  consumePaymentOrbCountText->SetText(app::ToCommaString(spent.blue));
}

engine::Task<bool> ConfirmOrbConsumption(uint32_t price) {
  const auto dialog = ShopConfirmPaymentOrbConsumptionDialog::Builder(
                          ui::ResidentView<ShopConfirmPaymentOrbConsumptionView>(),
                          [price](ShopConfirmPaymentOrbConsumptionView& view) { view.Setup(price); })
                          .BuildOnWindow();
  const auto answer = co_await ui::AnswerOf(dialog);
  // The answer carries nothing but its presence: a value means yes, none means no.
  co_return answer.has_value();
}

}  // namespace economy
