// Queries on a piece of the player's equipment.

#pragma once

#include <array>
#include <cstdint>

#include "proto/stored_data.pb.h"

namespace app {

// The levels of a weapon's three skills.
inline std::array<uint32_t, 3> GetSkillLevels(const puser::Equipment& equipment) {
  return {equipment.weapon_skill_level1(), equipment.weapon_skill_level2(), equipment.weapon_skill_level3()};
}

}  // namespace app
