// Relief points, for helping newer players.

#pragma once

#include "world/request.h"

namespace world {

void EarnReliefPoints(Request& request, uint32_t points);
// Whether the stages that this person leads others to are new to them.
bool IsNewToStages(Request& request, uint64_t playerId);

}  // namespace world
