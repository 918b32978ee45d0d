#include "features/items/blacksmith/list/inventory_material_icon_view.h"

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "pmaster/item.pb.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"

namespace items {

InventoryMaterialIconView::InventoryMaterialIconView() = default;

void InventoryMaterialIconView::Setup(const InventoryMaterial& material) {
  if (material.IsItem()) return Setup(material.item->master->row, material.item->quantity);
  if (material.runes) {
    Switch(*runeIcon, engine::Format("rune{0}", material.runes->GetRune()->Id()));
    return runeIcon->SetStackedIconData(common::StackedRuneIconData::From(*material.runes));
  }
  Switch(*equipmentIcon, engine::Format("equipment{0}", material.equipment->Id()));
  equipmentIcon->SetEquipment(*material.equipment, true);
}

void InventoryMaterialIconView::Setup(const puser::Equipment& equipment) {
  Switch(*equipmentIcon, engine::Format("equipment{0}", equipment.id()));
  equipmentIcon->SetEquipmentIconData(
      common::EquipmentIconDataFactory::Create(MasterOf(equipment), equipment, common::EquipmentIconSize::M, true));
}

void InventoryMaterialIconView::SetupWithoutPicture(const puser::Equipment& equipment) {
  Switch(*equipmentIcon, engine::Format("equipment{0}", equipment.id()));
  auto data =
      common::EquipmentIconDataFactory::Create(MasterOf(equipment), equipment, common::EquipmentIconSize::M, true);
  data.iconAssetPath = {};
  data.backgroundColor = engine::kBlack;
  equipmentIcon->SetEquipmentIconData(data);
}

void InventoryMaterialIconView::Setup(const pmaster::Item& item, uint32_t quantity) {
  Switch(*itemIcon, engine::Format("item{0}", item.id()));
  itemIcon->SetItem(item, quantity);
}

void InventoryMaterialIconView::Setup(const pmaster::Rune& rune) {
  Switch(*runeIcon, engine::Format("runeKind{0}", rune.id()));
  runeIcon->SetIconData(common::RuneIconData::From(rune));
}

void InventoryMaterialIconView::SetBase(bool isBase) { baseMark->SetActive(isBase); }

void InventoryMaterialIconView::SetCandidate(bool isCandidate) { candidateMark->SetActive(isCandidate); }

void InventoryMaterialIconView::SetChosenQuantity(uint32_t quantity) {
  SetChosen(quantity > 0);
  quantityMark->SetActive(quantity > 0);
  quantityText->SetText(engine::Format("×{0:#,0}", quantity));
}

rx::Observable<rx::Unit> InventoryMaterialIconView::ObserveClicked() const {
  return equipmentIcon->ObserveClicked().Merge(itemIcon->ObserveClicked()).Merge(runeIcon->ObserveClicked());
}

rx::Observable<rx::Unit> InventoryMaterialIconView::ObserveLongPressed() const {
  return equipmentIcon->ObserveLongPressed().Merge(runeIcon->ObserveLongPressed());
}

void InventoryMaterialIconView::Switch(common::IconView& icon, const std::string& name) {
  shown = icon;
  for (common::IconView* each : std::initializer_list<common::IconView*>{&*equipmentIcon, &*itemIcon, &*runeIcon})
    each->SetActive(each == &icon);
  // Cells are recycled, so logs and simulated players find an icon by what it shows.
  icon.Object().SetName(name);
  baseMark->SetActive(false);
  candidateMark->SetActive(false);
  quantityMark->SetActive(false);
}

}  // namespace items
