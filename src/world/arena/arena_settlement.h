// Changes the records of both players after a battle in the arena.

#pragma once

#include "proto/battle_result.pb.h"
#include "world/request.h"

namespace world {

class Fight;

// Fills in a player's place, rank and points. The result shows them before and after the battle.
void AddArenaStanding(Request& request, proto::BattleClearParam& standing);

// Takes a try, pays points and adds the battle to the history of both players.
void SettleArena(Request& request, const Fight& fight, bool isWon);

}  // namespace world
