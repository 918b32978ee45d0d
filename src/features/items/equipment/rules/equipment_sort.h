// The order of every list of equipment.

#pragma once

#include <span>

#include "features/items/equipment/rules/equipment_state.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/items/equipment/rules/sort_choice.h"

namespace items {

struct EquipmentSort {
  // The conditions that the sort dialog offers. Throws ArgumentError for a value that is no category.
  static std::vector<SortCondition> GetValidSortConditions(proto::EquipmentGroupCategory::Enum category);

  // By the chosen condition, then new, main, sub, master id, lock, rarity and level, all in the chosen direction.
  // `customOrder` decides before all of them, the smallest key first whatever the direction.
  static EquipmentList Sort(EquipmentList list, proto::EquipmentGroupCategory::Enum category, SortChoice choice,
                            const IEquipmentStateProvider& states, const IsNew<LightweightEquipment>& isNew = {},
                            const std::function<uint64_t(const LightweightEquipment&)>& customOrder = {});
  // The value that a condition sorts by, for lists that mix equipment with other things.
  static uint64_t Key(const LightweightEquipment& piece, SortCondition condition, EquipmentState state);
};

}  // namespace items
