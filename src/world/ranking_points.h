// The points that a player's battles have earned towards a ranking: that of a risk dungeon, by its area, or of an arena
// season that is over, by its number.

#pragma once

#include "world/records.h"

namespace world {

void EarnRankingPoints(Records& player, uint32_t ranking, uint64_t points);
uint64_t RankingPointsOf(Records& player, uint32_t ranking);
// An event that is repeated begins at 0.
void ForgetRankingPoints(Records& player, uint32_t ranking);
// The points that an account has won in an arena season. The running season's are all that no earlier season has
// counted.
uint64_t ArenaPointsOf(Records& player, uint32_t season, bool isRunning);

}  // namespace world
