/*
 * Shows a piece's rune slots and the button that detaches all its runes, which appears only with a
 * base.
 */
#include "features/items/runes/attach/rune_attach_view.h"

#include "features/items/equipment/rules/user_equipment.h"

namespace items {

void BlacksmithRuneAttachView::Started() { boostCampaignRoot->Follow(proto::BoostSourceMain::RuneDetachCost); }

void BlacksmithRuneAttachView::SetEquipment(const puser::Equipment& equipment, const RuneTable& runes) {
  const auto records = EquipmentRune::Create(equipment, MasterOf(equipment), runes);
  for (int i = 0; i < kRuneSlotCount; ++i) {
    Slot(i).Object().SetActive(records[i].slotType != proto::RuneSlotType::None);
    // With two slots open, indexes 0 and 1 are usable and those from 2 on are set up as locked.
    Slot(i).Setup(records[i], i >= RuneSlotNum(equipment), i == kRuneSlotCount - 1);
  }
  // Disabled when the piece carries no rune.
  allDetachButton->SetInteractable(AnyEquipRune(equipment));
}

void BlacksmithRuneAttachView::SetHasBase(bool hasBase) {
  SingleBaseView::SetHasBase(hasBase);
  allDetachButton->Object().SetActive(hasBase);
}

}  // namespace items
