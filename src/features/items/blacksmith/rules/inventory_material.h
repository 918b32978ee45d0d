// An entry of the blacksmith's list: an owned piece, a stack of items or a stack of runes.

#pragma once

#include <optional>

#include "features/items/equipment/rules/equipment_state.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/items/equipment/rules/sort_choice.h"
#include "features/items/inventory/rules/item.h"
#include "features/items/inventory/rules/stacked_rune.h"

namespace items {

// One of the three is set.
struct InventoryMaterial {
  EquipmentPtr equipment = nullptr;
  std::optional<Item> item = {};
  std::optional<StackedRune> runes = {};

  bool IsItem() const { return item.has_value(); }
};
using InventoryMaterials = std::vector<InventoryMaterial>;

InventoryMaterials ToMaterials(const EquipmentList& pieces);

struct InventoryMaterialSort {
  using enum SortCondition;
  static constexpr std::array ValidSortConditions{ItemType, Power,        Level,       Rank,     GrowthStep,     Lock,
                                                  New,      EquippedMain, EquippedSub, MasterId, AcquisitionTime};
  using CustomOrder = std::function<uint64_t(const InventoryMaterial&)>;

  // For items and equipment. By `customOrder` (the smallest key first), then items apart from equipment, the chosen
  // condition and tie-breaks.
  static InventoryMaterials Sort(InventoryMaterials materials, SortChoice choice, const IEquipmentStateProvider& states,
                                 const CustomOrder& customOrder = {});
};

}  // namespace items
