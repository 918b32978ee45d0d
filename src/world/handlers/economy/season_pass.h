#pragma once

#include "world/request.h"

namespace world {

// Begins the missions of a new day or week. Those that were reached before it are paid.
void UpdateSeasonMissions(Request& request);
// Makes room for the next season's pass. Rewards that wait for the player go to the present box.
void EndSeason(Request& request, uint32_t seasonId);

}  // namespace world
