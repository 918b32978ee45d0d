#include "features/common/rewards/dialogs/sell_quantity_decide_dialog_view.h"

#include "app/text/number_text.h"

namespace common {

void SellQuantityDecideDialogView::Setup(const Bonus& bonus, const std::string& description, uint32_t maxQuantity,
                                         uint32_t unitPrice) {
  bonusIconView->SetBonus(bonus);
  bonusIconView->SetButtonInteractable(false);
  titleText->SetText(bonus.Name());
  descriptionText->SetText(description);
  slider->SetLimit(static_cast<float>(std::min(maxQuantity, 1u)), static_cast<float>(maxQuantity));
  slider->SetValue(1);
  sliding = slider->ObserveValue().Subscribe([this, unitPrice](auto) { ShowQuantity(unitPrice); });
}

rx::Observable<uint32_t> SellQuantityDecideDialogView::ObserveClickedExecButton() const {
  return execButton->ObserveClick().Select([this](auto) { return Quantity(); });
}

void SellQuantityDecideDialogView::ShowQuantity(uint32_t unitPrice) {
  quantityText->SetText(app::ToCommaString(Quantity()));
  dodoText->SetText(app::ToCommaString(int64_t(Quantity()) * unitPrice));
  execButton->SetInteractable(Quantity() != 0);
}

}  // namespace common
