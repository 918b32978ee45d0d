#include "features/items/inventory/expansion/inventory_expansion_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"

namespace items {

void InventoryExpansionDialogView::Created() {
  InformationDialogView::Created();
  subscriptions << cancelButton->ObserveClick().Subscribe([this](auto) { SendResult(); });
}

void InventoryExpansionDialogView::Initialize(const ExpansionOffer& offer, uint32_t maxExpansionCount) {
  currentInventorySlotText->SetText(app::ToCommaString(offer.currentSlot));
  inventorySlotLimitText->SetText(app::Term("CharacterTop/InventoryMaxMessage", offer.maxSlot));
  slider->SetLimit(1, static_cast<float>(std::max(maxExpansionCount, 1u)));
  slider->SetValue(1);
  subscriptions << slider->ObserveValue().Subscribe([this, offer](const ui::SliderValueEvent& value) {
    const auto steps = static_cast<uint32_t>(value.current);
    expandInventorySlotText->SetText(app::ToCommaString(offer.SlotsAfter(steps)));
    costText->SetText(app::ToCommaString(offer.Cost(steps)));
  });
}

rx::Observable<uint32_t> InventoryExpansionDialogView::ObserveClickedExecButton() const {
  return execButton->ObserveClick().Select([this](auto) { return static_cast<uint32_t>(slider->Value()); });
}

}  // namespace items
