#include "features/items/enhancement/batch_level_up/batch_level_views.h"

#include "app/text/number_text.h"

namespace items {

void BlacksmithBatchLevelView::ShowError(const std::string& text) { errorText->SetText(text); }

void EquipmentLevelUpConfirmDialogView::Created() {
  subscriptions << ObservePositiveClicked().Subscribe([this](auto) { SendResult(); });
}

void EquipmentLevelUpConfirmDialogView::Show(InventoryMaterials pieces, InventoryMaterials items, uint32_t price) {
  equipmentIcons.emplace(*equipmentList, InventoryMaterialIconView::Fill).SetList(std::move(pieces));
  materialIcons.emplace(*materialList, InventoryMaterialIconView::Fill).SetList(std::move(items));
  priceText->SetText(app::ToCommaString(price));
}

}  // namespace items
