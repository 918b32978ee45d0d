#pragma once

#include "world/request.h"

namespace world {

// Whatever ranking has ended since the last request pays its prizes by place, into the present boxes of all players.
void PayEndedRankings(Request& request);

}  // namespace world
