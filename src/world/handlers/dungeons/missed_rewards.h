// Rewards that earlier releases withheld, or gave in too low a rarity.

#pragma once

#include "world/request.h"

namespace world {

// Sends the withheld ones as presents, at the player's first login with this release.
void SendMissedRewards(Request& request);
// Raises the others to SR, in the player's hands and in the present box.
void RaiseUnderratedPrizes(Request& request);

}  // namespace world
