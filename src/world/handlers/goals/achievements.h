// Achievements, and the rank for their experience.

#pragma once

#include "world/request.h"

namespace world {

// Updates the player's rank, because an update of the master data may have changed the required points.
void UpdateAchievementRank(Request& request);

}  // namespace world
