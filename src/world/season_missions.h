// The daily and weekly missions of the season pass. Their experience raises the pass, whose levels the player is paid
// for at the next visit (handlers/economy/season_pass.cpp).

#pragma once

#include "world/request.h"

namespace world {

// The player's pass of a season; a new one when there is none.
puser::SeasonPass& SeasonRecord(Request& request, uint32_t seasonId);
// Begins the missions of a new day or week, after collecting those that were reached before it.
void UpdateSeasonMissions(Request& request);
// Adds the experience of all reached missions to the pass.
void CollectSeasonMissions(Request& request, puser::SeasonPass& pass);

}  // namespace world
