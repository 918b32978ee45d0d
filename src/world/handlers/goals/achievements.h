// Achievements, and the rank that their experience gives.

#pragma once

#include "world/request.h"

namespace world {

// By the points that each rank needs today, which an update may have changed.
void UpdateAchievementRank(Request& request);

}  // namespace world
