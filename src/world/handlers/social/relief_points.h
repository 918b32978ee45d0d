// Relief points, which players get for helping new players.

#pragma once

#include "world/request.h"

namespace world {

void EarnReliefPoints(Request& request, uint32_t points);
// Returns true for new players, for whom most stages are a first clear.
bool IsNewToStages(Request& request, uint64_t playerId);

}  // namespace world
