// The blacksmith's icon: a piece of equipment, an item or runes, with the marks of the player's choice.

#pragma once

#include "features/common/icons/equipment_icon_view.h"
#include "features/common/icons/item_icon_view.h"
#include "features/common/icons/rune_icon_view.h"
#include "features/items/blacksmith/rules/inventory_material.h"

namespace items {

class InventoryMaterialIconView : public engine::Component {
 public:
  InventoryMaterialIconView();
  // Each clears the marks.
  void Setup(const InventoryMaterial& material);
  void Setup(const puser::Equipment& equipment);
  void SetupWithoutPicture(const puser::Equipment& equipment);
  void Setup(const pmaster::Item& item, uint32_t quantity = 0);

  void Setup(const pmaster::Rune& rune);
  // For lists without marks.
  static void Fill(InventoryMaterialIconView& icon, const InventoryMaterial& material) { icon.Setup(material); }

  void SetEquipmentState(EquipmentState state) { equipmentIcon->SetEquipmentState(state); }
  void SetOtherJob(uint32_t jobId) { equipmentIcon->SetOtherJob(jobId); }
  void SetBase(bool isBase);
  void SetCandidate(bool isCandidate);
  void SetChosen(bool isChosen) { ActiveIcon().SetSelected(isChosen); }
  void SetChosenQuantity(uint32_t quantity);
  void SetButtonInteractable(bool isInteractable) { ActiveIcon().SetButtonInteractable(isInteractable); }

  engine::Button* GetActiveIconButton() const { return ActiveIcon().Button(); }
  rx::Observable<rx::Unit> ObserveClicked() const;
  rx::Observable<rx::Unit> ObserveLongPressed() const;  // also while greyed out; not of items

 private:
  common::IconView& ActiveIcon() const { return shown ? *shown : *equipmentIcon; }
  void Switch(common::IconView& icon, const std::string& name);

  engine::Ref<common::EquipmentIconView> equipmentIcon{this, "equipmentIcon"};
  engine::Ref<common::ItemIconView> itemIcon{this, "itemIcon"};
  engine::Ref<common::RuneIconView> runeIcon{this, "runeIcon"};
  engine::Ref<engine::SceneObject> baseMark{this, "baseMark"};
  engine::Ref<engine::SceneObject> candidateMark{this, "candidateMark"};
  engine::Ref<engine::SceneObject> quantityMark{this, "quantityMark"};
  engine::Ref<engine::Text> quantityText{this, "quantityText"};
  engine::Weak<common::IconView> shown;
};

}  // namespace items
