// A player's tries on the stages of a dungeon, and the items that some battles cost. A battle takes them when it is
// won.

#pragma once

#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

// A party's members come along free where only the leader is asked for the entry.
bool IsPaidByLeader(const pmaster::Stage& stage);
// Whether the stage before it is cleared, and one of the player's jobs has its level.
bool HasReached(Request& request, const pmaster::Stage& stage);
// Refuses a battle that the player can't begin yet.
void RequireReached(Request& request, const pmaster::Stage& stage);
bool HasTry(Request& request, const pmaster::Stage& stage);
void SpendTry(Request& request, const pmaster::Stage& stage);  // refuses without one
// Pays the next price, or counts a view of the dungeon's advertisement.
void BuyTry(Request& request, const pmaster::Stage& stage, bool isForAd);

}  // namespace world
