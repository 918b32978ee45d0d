// A player's tries at the stages of a dungeon, and the items that some battles cost. Both are taken when the battle is
// won.

#pragma once

#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

// Returns whether only the party's leader pays for the entry, and all others join for free.
bool IsPaidByLeader(const pmaster::Stage& stage);
// Returns whether the player has cleared the previous stage and has a job of the required level.
bool HasReached(Request& request, const pmaster::Stage& stage);
// Refuses the request if the player hasn't reached the stage.
void RequireReached(Request& request, const pmaster::Stage& stage);
bool HasTry(Request& request, const pmaster::Stage& stage);
void SpendTry(Request& request, const pmaster::Stage& stage);  // refuses the request without a try
// Buys a try at the next price, or for having watched the dungeon's advertisement.
void BuyTry(Request& request, const pmaster::Stage& stage, bool isForAd);

}  // namespace world
