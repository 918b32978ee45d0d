// What a battle changes in its players' records.

#pragma once

#include <string>

#include "proto/battle_result.pb.h"
#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

class Fight;

// The player's next login offers to resume the battle in that room, until it is closed.
void OpenBattle(Request& request, const std::string& roomId);
void CloseBattle(Request& request, const std::string& roomId);
// The same for a battle that is over. "/battle/clear" reports its result.
void CloseBattle(Request& request, const std::string& roomId, proto::BattleClear result);

// A won battle takes a try, pays experience, drops and rewards, and notes the stage as cleared. One in the arena
// counts even if it is lost.
proto::BattleClear SettleBattle(Request& request, const Fight& fight, bool isWon);

// Notes a stage without a battle as cleared; the first time it pays the first-clear rewards.
void SettleScenario(Request& request, const pmaster::Stage& stage);

// With one of the day's free continues, or with orbs. Returns the records that the client takes over.
proto::StoredData PayForContinue(Request& request, bool isFree);

}  // namespace world
