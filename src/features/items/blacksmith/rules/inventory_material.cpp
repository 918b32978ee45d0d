#include "features/items/blacksmith/rules/inventory_material.h"

#include "app/clock/app_date_time.h"
#include "features/items/equipment/rules/equipment_sort.h"

namespace items {
namespace {

uint64_t ItemMaterialKey(const Item& item, SortCondition condition) {
  switch (condition) {
    case SortCondition::ItemType:
      return 1;
    case SortCondition::Rank:
      return item.master->rarityType;
    case SortCondition::MasterId:
      return item.master->id;
    case SortCondition::AcquisitionTime:
      return app::AppDateTime::ToUnixTime(item.acquiredDateTime);
    default:
      return 0;
  }
}

}  // namespace

InventoryMaterials ToMaterials(const EquipmentList& pieces) {
  InventoryMaterials materials;
  materials.reserve(pieces.size());
  for (const auto& piece : pieces) materials.push_back({.equipment = piece});
  return materials;
}

InventoryMaterials InventoryMaterialSort::Sort(InventoryMaterials materials, SortChoice choice,
                                               const IEquipmentStateProvider& states, const CustomOrder& customOrder) {
  constexpr std::array kTieBreaks{EquippedMain, EquippedSub, Lock, Rank, Level, MasterId};
  auto chain = SortChain(choice.condition, kTieBreaks, ValidSortConditions);
  chain.insert(chain.begin(), ItemType);

  SortKeys keys(materials.size(), chain.size() + 1);
  for (const auto& material : materials) {
    keys.Add(customOrder ? customOrder(material) : 0, SortOrder::Ascending);
    if (material.IsItem()) {
      for (const auto condition : chain) keys.Add(ItemMaterialKey(*material.item, condition), choice.order);
      continue;
    }
    const auto state = states.GetEquipmentState(material.equipment->Id());
    for (const auto condition : chain)
      keys.Add(EquipmentSort::Key(*material.equipment, condition, state), choice.order);
  }
  return keys.Sorted(std::move(materials));
}

}  // namespace items
