// What an arena battle changes in the records of its players, whoever wins.

#pragma once

#include "proto/battle_result.pb.h"
#include "world/request.h"

namespace world {

class Fight;

// Place, rank and points, as a result shows them before and after.
void AddArenaStanding(Request& request, proto::BattleClearParam& standing);

// Takes a try and pays points. Both players find the battle in their history.
void SettleArena(Request& request, const Fight& fight, bool isWon);

}  // namespace world
