#include "features/items/inventory/item_panel/bonus_detail_view.h"

#include "engine/scene/scene_object.h"
#include "features/character/details/full_view/full_view_equipment_dialog.h"
#include "features/common/rewards/rules/bonus_equipment.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "pmaster/equipment.pb.h"
#include "ui/dialogs/show_on_window.h"

namespace items {

void BonusDetailView::Created() {
  subscriptions << tryingOnClothesButton->ObserveClick().Subscribe(
      [this](auto) { dialog = character::FullViewEquipmentDialog::CreateThreeDCharacter(equipment); });
  subscriptions << detailButton->ObserveClick().Subscribe([this](auto) {
    dialog = ui::Owned(EquipmentDetailDialog(EquipmentDetailDialog::Source::Empty).Open(equipment));
  });
}

void BonusDetailView::SetBonus(const common::Bonus& bonus) {
  bonusIconView->SetBonus(bonus);
  bonusIconView->SetButtonInteractable(false);
  nameText->SetText(bonus.Name());
  descriptionText->SetText(bonus.Description());

  if (bonus.equipment) equipment = common::CreateFromBonusEquipment(bonus);
  const bool canTryOn = bonus.equipment && bonus.equipment->trying_on_base_equipment_character_id() != 0;
  tryingOnClothesButton->Object().SetActive(canTryOn);
  detailButton->Object().SetActive(bonus.equipment && !canTryOn);
}

}  // namespace items
