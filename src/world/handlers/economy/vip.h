// The player's VIP rank.

#pragma once

#include "world/request.h"

namespace world {

// One point for each orb that was paid for in the shop; enough of them raise the rank.
void EarnVipPoints(Request& request, uint64_t points);

}  // namespace world
