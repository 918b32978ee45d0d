// At the end of a wave or a battle, the screen is behind the server: hits are still to be shown, and characters act or
// fall. These functions wait for it.

#pragma once

#include "engine/task/task.h"

namespace battle {

class IMainRoutine;
struct BattleComposition;

// Returns when everything has been shown. After 15 seconds of battle-logic time it logs and releases characters that
// are stuck, and after another 15 seconds it returns in any case.
engine::Task<> CheckBattleRoutine(BattleComposition& battle, const IMainRoutine& mainRoutine);
// Only waits for the allies, and without a time limit.
engine::Task<> CheckDemoBattleRoutine(BattleComposition& battle, const IMainRoutine& mainRoutine);

}  // namespace battle
