// The batch level-up, and its confirmation.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"
#include "ui/dialogs/confirm_dialog.h"

namespace items {

class BlacksmithBatchLevelView : public engine::Component {
 public:
  InventoryIconListView& Picks() const { return *picks; }
  InventoryIconListView& Materials() const { return *materials; }
  DecisionButton& Decision() const { return *decision; }
  void ShowError(const std::string& text);  // empty: none
  rx::Observable<rx::Unit> ObserveCancelClicked() const { return cancelButton->ObserveClick(); }

 private:
  engine::Ref<InventoryIconListView> picks{this, "picks"}, materials{this, "materials"};
  engine::Ref<engine::Text> errorText{this, "errorText"};
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"};
  engine::Ref<DecisionButton> decision{this, "decision"};
};

class EquipmentLevelUpConfirmDialogView : public ui::ConfirmDialogView<> {
 public:
  void Show(InventoryMaterials pieces, InventoryMaterials items, uint32_t price);

 private:
  void Created() override;

  engine::Ref<InventoryIconListView> equipmentList{this, "equipmentList"}, materialList{this, "materialList"};
  engine::Ref<engine::Text> priceText{this, "priceText"};
  std::optional<MaterialIconList> equipmentIcons, materialIcons;
};

}  // namespace items
