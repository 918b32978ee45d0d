// The piece that an equipment reward will be, for previews and detail views.

#pragma once

#include "features/items/equipment/rules/lightweight_equipment.h"

namespace common {

struct Bonus;

// Throws InvalidOperation for a reward that is no known equipment.
items::EquipmentPtr CreateFromBonusEquipment(const Bonus& reward);

}  // namespace common
