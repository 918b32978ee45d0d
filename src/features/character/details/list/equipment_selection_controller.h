// Lists the owned equipment of one group by category. In list mode a tap opens a piece; in sale mode it marks it.

#pragma once

#include "engine/task/task_owner.h"
#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/character/decks/selection/equipment_selection_scroll_list.h"
#include "features/character/details/rules/equipment_detail_group.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/inventory/expansion/inventory_expansion_presenter.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "features/items/inventory/rules/sort_settings.h"
#include "ui/tabs/general_tab_group.h"

namespace common {
class HeaderMenuBackButtonView;
}

namespace character {

class EquipmentSaleController;
class EquipmentSelectionView;

class EquipmentSelectionController : public engine::TaskOwner {
 public:
  using OpenDetail = std::function<void(const items::EquipmentPtr&)>;

  EquipmentSelectionController(EquipmentSelectionView& view, common::HeaderMenuBackButtonView& back,
                               EquipmentDetailGroup group, OpenDetail openDetail);
  ~EquipmentSelectionController();

 private:
  void SetUpTabs();
  void ShowList(bool scrollReset = false);
  void OpenSort();
  void Tapped(const items::EquipmentPtr& piece);
  void SetSaleMode(bool isSelling);

  EquipmentSelectionView& view;
  common::HeaderMenuBackButtonView& back;
  const EquipmentDetailGroup group;
  const OpenDetail openDetail;
  const items::LightweightEquipmentRepository owned;
  const DeckEquipmentStateProvider states;
  const items::LightweightInventory inventory;
  items::InventoryExpansionPresenter expansion;
  items::InventoryCategorySortRepository sorts;
  ui::GeneralTabGroup<proto::EquipmentGroupCategory::Enum> tabs;
  EquipmentSelectionScrollList icons;
  std::unique_ptr<EquipmentSaleController> sale;  // in sale mode
  rx::SerialDisposable dialog;
};

}  // namespace character
