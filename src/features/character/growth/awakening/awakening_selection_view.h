// The list of owned fronts or rears that have awakening steps.

#pragma once

#include "engine/ui/button.h"
#include "features/common/icons/equipment_icon_view.h"
#include "features/items/inventory/inventory_icon_list_view.h"
#include "ui/tabs/tab_button_group.h"

namespace character {

// Provides the cell and the frame of the awakening list. A cell wraps the common equipment icon,
// adds a mark for pieces that can be awakened now, and passes on the taps of the icon. The frame
// hands out its tabs, its list and the taps on its sort button, and the selection controller fills
// and connects them.
class AwakeningEquipmentIconView : public engine::Component {
 public:
  common::EquipmentIconView& Icon() const { return *equipmentIconView; }
  // Cells are filled again for other pieces, so the mark is set both ways.
  void SetAwakening(bool canAwaken) { awakeningIcon->SetActive(canAwaken); }
  rx::Observable<rx::Unit> ObserveClicked() const { return equipmentIconView->ObserveClicked(); }
  rx::Observable<rx::Unit> ObserveLongPressed() const { return equipmentIconView->ObserveLongPressed(); }

 private:
  engine::Ref<common::EquipmentIconView> equipmentIconView{this, "equipmentIconView"};
  engine::Ref<engine::SceneObject> awakeningIcon{this, "awakeningIcon"};
};

// Keeps no state about the listed pieces; their choice and order belong to the controller.
class AwakeningSelectionView : public engine::Component {
 public:
  ui::TabButtonGroup& Tabs() const { return *awakeningTabGroup; }
  items::InventoryIconListView& List() const { return *list; }
  rx::Observable<rx::Unit> ObserveSortClicked() const { return sortButton->ObserveClick(); }

 private:
  engine::Ref<ui::TabButtonGroup> awakeningTabGroup{this, "awakeningTabGroup"};
  engine::Ref<items::InventoryIconListView> list{this, "list"};
  engine::Ref<engine::Button> sortButton{this, "sortButton"};
};

}  // namespace character
