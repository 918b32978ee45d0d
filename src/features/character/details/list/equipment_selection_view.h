// The list screen of the scene "character_detail": tabs, icons, and a bar for the list mode or for the sale mode.

#pragma once

#include "features/character/details/sale/equipment_sale_view.h"
#include "features/items/inventory/expansion/inventory_expansion_dialog_open_button.h"
#include "features/items/inventory/inventory_icon_list_view.h"
#include "ui/tabs/tab_button_group.h"

namespace character {

class EquipmentSelectionView : public engine::Component {
 public:
  ui::TabButtonGroup& Tabs() const { return *equipmentTabGroup; }
  items::InventoryIconListView& List() const { return *list; }
  items::InventoryExpansionDialogOpenButton& ExpansionButton() const { return *expansionButton; }
  EquipmentSaleView& SaleView() const { return *saleView; }

  void SetSaleButtonText(const std::string& text) { saleButtonText->SetText(text); }
  void SetSaleMode(bool isSelling) {
    saleButton->Object().SetActive(!isSelling);
    saleView->Object().SetActive(isSelling);
  }

  rx::Observable<rx::Unit> ObserveSortClicked() const { return sortButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveSaleClicked() const { return saleButton->ObserveClick(); }

 private:
  engine::Ref<ui::TabButtonGroup> equipmentTabGroup{this, "equipmentTabGroup"};
  engine::Ref<items::InventoryIconListView> list{this, "list"};
  engine::Ref<items::InventoryExpansionDialogOpenButton> expansionButton{this, "expansionButton"};
  engine::Ref<engine::Button> sortButton{this, "sortButton"}, saleButton{this, "saleButton"};
  engine::Ref<engine::Text> saleButtonText{this, "saleButtonText"};
  engine::Ref<EquipmentSaleView> saleView{this, "saleView"};
};

}  // namespace character
