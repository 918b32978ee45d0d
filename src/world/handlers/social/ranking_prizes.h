#pragma once

#include "world/request.h"

namespace world {

// Sends the prizes of rankings that have ended since the last request to the present boxes of all players.
void PayEndedRankings(Request& request);

}  // namespace world
