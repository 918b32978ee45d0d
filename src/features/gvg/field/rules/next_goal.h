// What a player does best now: defend what is attacked, take what gives the side a material that it doesn't get, and
// in the end bring down the enemy's fortress.

#pragma once

#include "features/gvg/war/rules/war.h"

namespace gvg {

struct Goal {
  enum class Kind { Defend, Take, Destroy } kind;
  FacilityPtr facility;
};
std::optional<Goal> NextGoal(const War& war, const Player& player);

}  // namespace gvg
