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

// Until the battle is closed, the player's next login offers to resume it.
void OpenBattle(Request& request, const std::string& roomId);
void CloseBattle(Request& request, const std::string& roomId);
// Closes a battle that has a result, which "/battle/clear" reports.
void CloseBattle(Request& request, const std::string& roomId, proto::BattleClear result);

// A won battle takes a try, pays experience, drops and rewards, and notes the stage as cleared. One in the arena
// counts even if it is lost.
proto::BattleClear SettleBattle(Request& request, const Fight& fight, bool isWon);

// Clears a stage without a battle, and pays its rewards the first time.
void SettleScenario(Request& request, const pmaster::Stage& stage);

// Takes one of the day's free continues, or orbs. Returns the changed records for the client.
proto::StoredData PayForContinue(Request& request, bool isFree);

}  // namespace world
