/*
 * Lets the player pick a quantity with a slider, shows the total price for it and sends the picked
 * number, or 0 on closing, as the dialog's result.
 */
#include "features/economy/shop/purchase/shop_multiple_purchase_confirm_dialog_view.h"

namespace economy {

void ShopMultiplePurchaseConfirmDialogView::Setup(const ShopItem& item, uint32_t most) {
  itemName->SetText(item.Name());
  itemDescription->SetText(item.Description());
  itemImage->SetAssetPath(item.AssetPath());
  slider->SetLimit(1, static_cast<float>(most));
  slider->SetValue(1);
  // The payment is copied into the callback because `item` is only a reference and may be gone
  // when the slider moves. A slider value of 2.7 counts as 2, and the minimum of 1 keeps 0 free to
  // mean closed.
  subscriptions << slider->ObserveValue().Subscribe([this, payment = item.Payment()](const auto& value) {
    selectNum = std::max(static_cast<uint32_t>(value.current), 1u);
    price->ShowPrice(payment, uint64_t{payment.ViewPrice()} * selectNum);
  });
  subscriptions << buttonPurchase->ObserveClick().Subscribe([this](auto) { SendResult(selectNum); });
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(0); });
}

}  // namespace economy
