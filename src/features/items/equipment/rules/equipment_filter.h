// Ready-made filters for lists of equipment.

#pragma once

#include <span>

#include "features/items/equipment/rules/filter.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace items {

struct EquipmentFilter {
  static Filter<LightweightEquipment> CreateByMasterId(uint32_t masterId);
  // Both ends included.
  static Filter<LightweightEquipment> CreateByGreaterRangeRarity(proto::Rarity::Enum min, proto::Rarity::Enum max);
  static Filter<LightweightEquipment> CreateByIgnoreIds(std::span<const uint64_t> ids);
};

}  // namespace items
