// The missions of the season pass. They are paid as soon as they are reached, so each counter updates them.

#pragma once

#include "world/request.h"

namespace world {

// The player's pass of that season.
puser::SeasonPass& SeasonRecord(Request& request, uint32_t seasonId);
// Begins the missions of a new day or week, and pays the experience of those whose target is reached.
void UpdateSeasonMissions(Request& request);

}  // namespace world
