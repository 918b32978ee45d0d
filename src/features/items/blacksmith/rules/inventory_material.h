// An entry of the blacksmith's lists, which mix owned items and owned equipment.

#pragma once

#include <optional>

#include "features/items/equipment/rules/equipment_state.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/items/inventory/rules/item.h"
#include "features/items/inventory/rules/sort_choice.h"

namespace items {

// One of the two is set.
struct InventoryMaterial {
  EquipmentPtr equipment = nullptr;
  std::optional<Item> item = {};

  bool IsItem() const { return item.has_value(); }
};
using InventoryMaterials = std::vector<InventoryMaterial>;

InventoryMaterials ToMaterials(const EquipmentList& pieces);

struct InventoryMaterialSort {
  using enum SortCondition;
  static constexpr std::array ValidSortConditions{ItemType, Power,        Level,       Rank,     GrowthStep,     Lock,
                                                  New,      EquippedMain, EquippedSub, MasterId, AcquisitionTime};
  using CustomOrder = std::function<uint64_t(const InventoryMaterial&)>;

  // By `customOrder` (the smallest key first), then items apart from equipment, the chosen condition and tie-breaks.
  static InventoryMaterials Sort(InventoryMaterials materials, SortChoice choice, const IEquipmentStateProvider& states,
                                 const CustomOrder& customOrder = {});
};

}  // namespace items
