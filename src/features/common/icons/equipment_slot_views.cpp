#include "features/common/icons/equipment_slot_views.h"

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "ui/styles/color_palette.h"

namespace common {

engine::SpritePtr EquipmentPositionIconSettings::Find(proto::EquipmentGroupPosition::Enum position) {
  // In the order of the enumeration, from Weapon on.
  constexpr const char* kGlyphs[] = {"sword", "helmet", "armor",  "boots",  "bag",   "ring",
                                     "gem",   "hat",    "amulet", "shield", "person"};
  const auto index = static_cast<size_t>(position) - 1;
  return index < std::size(kGlyphs) ? engine::Glyph(kGlyphs[index]) : nullptr;
}

void EquipmentSetIconView::SetEquipment(const items::LightweightEquipment* equipment, bool isDispEquipmentBoost) {
  const bool isFilled = equipment && equipment->HasValue();
  equipmentIconView->SetActive(isFilled);
  emptyObject->SetActive(equipment && !isFilled);
  if (isFilled) equipmentIconView->SetEquipment(*equipment, isDispEquipmentBoost);
}

void EquipmentSetIconView::SetLocked(bool isLocked) {
  if (lockObject) lockObject->SetActive(isLocked);
}

rx::Observable<rx::Unit> EquipmentSelectionIconView::ObserveClicked() const {
  return emptyButton->ObserveClick().Merge(Icon().ObserveClicked());
}

void EquipmentSelectionIconView::SetQuantityText(uint32_t quantity) {
  quantityText->SetText(engine::Format("{0:#,0}", quantity));
}

void RankingIconView::SetRank(int rank) {
  rankingIcon->SetColor(ui::MedalColor(rank));
  rankingText->SetText(std::to_string(rank));
}

}  // namespace common
