// The inventory's five tabs, each with its number of stacks. The box tab has a badge while there are boxes.

#pragma once

#include "features/items/inventory/rules/inventory_category.h"
#include "ui/tabs/general_tab_group.h"

namespace items {

class InventoryModel;

std::string InventoryTabLabel(InventoryCategory tab);

class InventoryCategorySelectionPresenter {
 public:
  InventoryCategorySelectionPresenter(ui::TabButtonGroup& view, const InventoryModel& inventory);

  InventoryCategory Current() const { return tabs.Selected(); }
  rx::Observable<InventoryCategory> ObserveCurrent() const { return tabs.ObserveTabChanged(); }

 private:
  ui::GeneralTabGroup<InventoryCategory> tabs;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
