#include "features/items/blacksmith/list/inventory_material_icon_view.h"

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "pmaster/item.pb.h"
#include "puser/equipment.pb.h"

namespace items {

InventoryMaterialIconView::InventoryMaterialIconView()
    : equipmentIcon(this, "equipmentIcon"),
      itemIcon(this, "itemIcon"),
      baseMark(this, "baseMark"),
      quantityMark(this, "quantityMark"),
      quantityText(this, "quantityText") {}

void InventoryMaterialIconView::Setup(const InventoryMaterial& material) {
  if (material.IsItem()) return Setup(material.item->master->row, material.item->quantity);
  Switch(false, material.equipment->Id());
  equipmentIcon->SetEquipment(*material.equipment, true);
}

void InventoryMaterialIconView::Setup(const puser::Equipment& equipment) {
  Switch(false, equipment.id());
  equipmentIcon->SetEquipmentIconData(
      common::EquipmentIconDataFactory::Create(MasterOf(equipment), equipment, common::EquipmentIconSize::M, true));
}

void InventoryMaterialIconView::Setup(const pmaster::Item& item, uint32_t quantity) {
  Switch(true, item.id());
  itemIcon->SetItem(item, quantity);
}

void InventoryMaterialIconView::SetBase(bool isBase) { baseMark->SetActive(isBase); }

void InventoryMaterialIconView::SetChosenQuantity(uint32_t quantity) {
  SetChosen(quantity > 0);
  quantityMark->SetActive(quantity > 0);
  quantityText->SetText(engine::Format("×{0:#,0}", quantity));
}

rx::Observable<rx::Unit> InventoryMaterialIconView::ObserveClicked() const {
  return equipmentIcon->ObserveClicked().Merge(itemIcon->ObserveClicked());
}

common::IconView& InventoryMaterialIconView::ActiveIcon() const {
  if (isItem) return *itemIcon;
  return *equipmentIcon;
}

void InventoryMaterialIconView::Switch(bool toItem, uint64_t id) {
  isItem = toItem;
  itemIcon->SetActive(isItem);
  equipmentIcon->SetActive(!isItem);
  // Cells are recycled, so logs and simulated players find an icon by what it shows.
  ActiveIcon().Object().SetName((isItem ? "item" : "equipment") + std::to_string(id));
  baseMark->SetActive(false);
  quantityMark->SetActive(false);
}

}  // namespace items
