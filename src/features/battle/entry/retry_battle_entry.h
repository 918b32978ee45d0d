// The battles that the game starts by itself. Each preloads, then tries to enter until it succeeds or is cancelled.

#pragma once

#include "engine/task/task.h"
#include "features/battle/entry/room/entry_events.h"

namespace pmaster {
class Stage;
}

namespace battle {

struct RetryBattleEntryInteractor {
  static engine::Task<BattleArgsPtr> EnterDemo(const pmaster::Stage& stage);  // three NPCs fight for the player
  static engine::Task<BattleArgsPtr> EnterTutorial(const pmaster::Stage& stage);
};

}  // namespace battle
