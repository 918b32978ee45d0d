#include "features/economy/gacha/dialogs/gacha_equipment_row.h"

#include "features/items/equipment/equipment_detail_dialog.h"
#include "master/queries/equipment.h"
#include "ui/dialogs/open_closable.h"

namespace economy {

void GachaEquipmentRow::Created() {
  subscriptions << detailButton->ObserveClick().Merge(equipmentIcon->ObserveClicked()).Subscribe([this](auto) {
    detail = ui::Owned(items::EquipmentDetailDialog().Open(equipment));
  });
}

void GachaEquipmentRow::SetEquipment(items::EquipmentPtr value, bool showsBoost) {
  equipment = std::move(value);
  equipmentIcon->SetEquipment(*equipment, showsBoost);
  nameText->SetText(master::GetName(equipment->Master()));
}

}  // namespace economy
