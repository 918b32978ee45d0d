// How the stats of one kind of equipment grow with its level, read from master data once.

#pragma once

#include <vector>

#include "features/character/stats/rules/calculator.h"

namespace pmaster {
class Equipment;
}

namespace character {

struct EquipmentCurves {
  // Null when the equipment or this rarity of it has no row.
  static const EquipmentCurves* Find(uint32_t equipmentId, uint32_t rarity);

  using List = std::vector<std::pair<Parameter, GrowthCurve>>;

  const pmaster::Equipment* equipment = nullptr;
  List baseKinds, otherKinds;
};

}  // namespace character
