/*
 * Fills a dialog with the orbs the player holds and the orbs a price would take from them, and
 * opens it. Setup reads the stored quantities each time and simulates the payment;
 * OpenOrbConsumption passes the price to Setup, ties the caller's callbacks to the two buttons and
 * returns the dialog without waiting for an answer.
 */
#include "features/economy/shop/purchase/orb_consumption_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "ui/resident_view.h"

namespace economy {

void OrbConsumptionView::Created() {
  subscriptions << ObservePositiveClicked().Subscribe([this](auto) { SendResult(); });
}

void OrbConsumptionView::Setup(uint32_t price) {
  const common::OrbQuantity held =
      common::OrbQuantitiesByStoredContext(app::StoredContext::Instance()).GetOrbQuantity();
  const common::OrbQuantity spent = common::OrbPaymentSimulation::Simulate(held, price).Difference();
  // The Free labels show red orbs and the Payment labels blue ones, for both the held and the
  // spent amounts.
  possessionFreeOrbCountText->SetText(app::ToCommaString(held.red));
  possessionPaymentOrbCountText->SetText(app::ToCommaString(held.blue));
  consumeFreeOrbCountText->SetText(app::ToCommaString(spent.red));
  consumePaymentOrbCountText->SetText(app::ToCommaString(spent.blue));
}

std::shared_ptr<OrbConsumptionDialog> OpenOrbConsumption(uint32_t price, std::function<void()> positive,
                                                         std::function<void()> negative) {
  OrbConsumptionDialog::Builder builder(ui::ResidentView<OrbConsumptionView>(),
                                        [price](OrbConsumptionView& view) { view.Setup(price); });
  return builder
      .SetPositiveButton([positive = std::move(positive)](auto) {
        // Calling an empty std::function throws, so this check lets a caller pass no callback.
        if (positive) positive();
      })
      .SetNegativeButton(std::move(negative))
      .BuildOnWindow();
}

}  // namespace economy
