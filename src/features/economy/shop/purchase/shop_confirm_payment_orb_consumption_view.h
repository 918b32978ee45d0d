// Asks whether blue orbs may pay what red ones lack.

#pragma once

#include "engine/ui/text.h"
#include "ui/dialogs/confirm_dialog.h"

namespace economy {

class ShopConfirmPaymentOrbConsumptionView : public ui::ConfirmDialogView<> {
 public:
  void Setup(uint32_t price);

 private:
  void Created() override;

  engine::Ref<engine::Text> possessionFreeOrbCountText{this, "possessionFreeOrbCountText"};
  engine::Ref<engine::Text> possessionPaymentOrbCountText{this, "possessionPaymentOrbCountText"};
  engine::Ref<engine::Text> consumeFreeOrbCountText{this, "consumeFreeOrbCountText"};
  engine::Ref<engine::Text> consumePaymentOrbCountText{this, "consumePaymentOrbCountText"};
};

using ShopConfirmPaymentOrbConsumptionDialog = ui::ConfirmDialog<ShopConfirmPaymentOrbConsumptionView>;

// Shows how many red and blue orbs a price in red orbs takes.
engine::Task<bool> ConfirmOrbConsumption(uint32_t price);

}  // namespace economy
