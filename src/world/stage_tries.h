// A player's tries on the stages of a dungeon. A battle takes one when it is won.

#pragma once

#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

bool HasTry(Request& request, const pmaster::Stage& stage);
void SpendTry(Request& request, const pmaster::Stage& stage);  // refuses without one
// Pays the next price, or counts a view of the weekday dungeon's advertisement.
void BuyTry(Request& request, const pmaster::Stage& stage, bool isForAd);

}  // namespace world
