// The tabs above the blacksmith's list.

#pragma once

#include <map>
#include <span>

#include "features/items/inventory/rules/inventory_category.h"
#include "ui/tabs/tab_button_group.h"

namespace items {

class BlacksmithInventoryCategorySelectionView : public engine::Component {
 public:
  // Hides the other tabs. The selection is not reported.
  void Show(std::span<const InventoryCategory> offered, InventoryCategory selected);
  rx::Observable<InventoryCategory> ObserveSelected() const { return selections; }

  static std::string EmptyMessage(InventoryCategory category);

 private:
  void AddTabs();

  engine::Ref<ui::TabButtonGroup> upperTabButtonGroup{this, "upperTabButtonGroup"};
  std::map<InventoryCategory, ui::TabNodePtr> nodes;
  rx::Subject<InventoryCategory> selections;
};

}  // namespace items
