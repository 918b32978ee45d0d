#include "features/economy/gacha/dialogs/gacha_pickup_dialog_view.h"

#include "master/master_cache.h"

namespace economy {

items::EquipmentPtr PreviewOf(const pmaster::GachaPickup& pickup) {
  return items::LightweightEquipment::SimulateMaxGrowth(*master::MasterCache::GetEquipment(pickup.equipment_id()));
}

void GachaPickupDialogView::Show(const GachaModel& gacha) {
  items::EquipmentList pieces;
  for (const auto* pickup : gacha.Pickups()) pieces.push_back(PreviewOf(*pickup));
  scrollList.emplace(*scrollView).SetList(pieces, [](GachaEquipmentRow& row, const items::EquipmentPtr& piece) {
    row.SetEquipment(piece, true);
  });
}

}  // namespace economy
