#include "features/economy/gacha/dialogs/gacha_pickup_dialog_view.h"

#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "schema/each_row.h"

namespace economy {

items::EquipmentPtr PreviewOf(const pmaster::GachaPickup& pickup) {
  return items::LightweightEquipment::SimulateMaxGrowth(*master::Find<pmaster::Equipment>(pickup.equipment_id()));
}

void GachaPickupDialogView::Show(const GachaModel& gacha) {
  const items::EquipmentList pieces =
      schema::MakeEach(gacha.Pickups(), [](const auto* pickup) { return PreviewOf(*pickup); });
  scrollList.emplace(*scrollView).SetList(pieces, [](GachaEquipmentRow& row, const items::EquipmentPtr& piece) {
    row.SetEquipment(piece, true);
  });
}

}  // namespace economy
