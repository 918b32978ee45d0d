// A list of owned equipment whose icons say where each piece is worn, and carry the marks that a screen asks for.

#pragma once

#include "features/common/icons/equipment_icon_view.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/items/inventory/inventory_icon_list_view.h"

namespace character {

struct EquipmentMarks {
  bool isSelected = false;
  bool isRemovable = false;  // a tap takes it off
  bool isInteractable = true;
};

class EquipmentSelectionScrollList : public items::InventoryIconList<common::EquipmentIconView, items::EquipmentPtr> {
 public:
  using Marker = std::function<EquipmentMarks(const items::LightweightEquipment&)>;

  EquipmentSelectionScrollList(items::InventoryIconListView& view, const items::IEquipmentStateProvider& states,
                               bool isDispEquipmentBoost = false);

  // Asked for each visible icon, and again whenever `changed` emits. Without a marker no icon has marks.
  void SetMarker(Marker marker = {}, const rx::Observable<rx::Unit>& changed = {});

 private:
  const items::IEquipmentStateProvider& states;
};

}  // namespace character
