#include "features/items/blacksmith/results/batch_result_view.h"

namespace items {

engine::Task<> BlacksmithBatchLevelResultView::Play(const std::string& caption, const EquipmentList& pieces,
                                                    PowerChange power) {
  icons.emplace(*listView, InventoryMaterialIconView::Fill);
  icons->SetList(ToMaterials(pieces));
  ActivateIfPowerChanged(power);
  return Appear(caption, true, pieces.empty() ? nullptr : &pieces.front()->Master());
}

}  // namespace items
