// Fills the list of the awakening screen, and marks the pieces that can be awakened now.

#pragma once

#include "engine/task/task_owner.h"
#include "features/character/growth/awakening/awakening_selection_view.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/inventory/rules/sort_settings.h"
#include "ui/tabs/general_tab_group.h"

namespace character {

// Connects the selection view with the owned pieces and tells its owner which piece was tapped or
// held. It reacts by itself to tabs and sorting, but doesn't watch the stored data, so the owner
// calls ShowList after a change.
class AwakeningSelectionController : public engine::TaskOwner {
 public:
  using Category = proto::EquipmentGroupCategory;

  AwakeningSelectionController(AwakeningSelectionView& view, const items::LightweightEquipmentRepository& owned,
                               const items::IEquipmentStateProvider& states);
  // The handlers capture this object, so they are cut off before the tabs and icons they use are
  // destroyed.
  ~AwakeningSelectionController() { subscriptions.Dispose(); }

  static bool IsListed(const items::LightweightEquipment& piece);
  // Any category other than armor selects the first tab.
  void SelectCategory(Category::Enum category) { tabs.SelectAt(category == Category::Armor ? 1 : 0); }
  // By default the scroll position isn't reset, which suits a refresh; a change of tab passes
  // true.
  void ShowList(bool scrollReset = false);

  rx::Observable<items::EquipmentPtr> ObserveSelected() const { return icons.ObserveSelected(); }
  void SetOnLongPressed(std::function<void(const items::EquipmentPtr&)> act) { icons.SetOnLongPressed(std::move(act)); }

 private:
  void OpenSort();

  AwakeningSelectionView& view;
  const items::LightweightEquipmentRepository& owned;
  const items::IEquipmentStateProvider& states;
  // Holds a choice for each inventory category, so sorting the weapons leaves the order of the
  // armor alone.
  items::InventoryCategorySortRepository sorts;
  ui::GeneralTabGroup<Category::Enum> tabs;
  items::InventoryIconList<AwakeningEquipmentIconView, items::EquipmentPtr> icons;
  rx::SerialDisposable dialog;
};

}  // namespace character
