// Rewards that players of earlier releases couldn't get any more.

#pragma once

#include "world/request.h"

namespace world {

// Sends them as presents, at the player's first login with this release.
void SendMissedRewards(Request& request);

}  // namespace world
