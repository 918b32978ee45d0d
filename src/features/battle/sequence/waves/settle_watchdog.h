// When the server ends a wave or the battle, the screen is still behind: hits are booked, characters act or fall.

#pragma once

#include "engine/task/task.h"

namespace battle {

class IMainRoutine;
struct BattleComposition;

// Until the screen has caught up. After 15 seconds of battle-logic time it reports and frees stuck characters; after 15
// more it gives up waiting.
engine::Task<> CheckBattleRoutine(BattleComposition& battle, const IMainRoutine& mainRoutine);
// Only the allies count, and there is no limit.
engine::Task<> CheckDemoBattleRoutine(BattleComposition& battle, const IMainRoutine& mainRoutine);

}  // namespace battle
