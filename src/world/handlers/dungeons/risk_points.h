// The points that a player's wins have earned in each risk dungeon. Its ranking event goes by them.

#pragma once

#include "world/request.h"

namespace world {

void EarnRiskPoints(Request& request, uint32_t areaId, uint32_t points);
uint64_t RiskPointsOf(Records& player, uint32_t areaId);

}  // namespace world
