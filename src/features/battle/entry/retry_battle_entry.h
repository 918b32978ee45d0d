// Battles that begin without a menu. Each function preloads the stage and repeats the entry until it succeeds or is
// cancelled.

#pragma once

#include "engine/task/task.h"
#include "features/battle/entry/room/entry_events.h"

namespace pmaster {
class Stage;
}

namespace battle {

struct RetryBattleEntryInteractor {
  // Enters the introduction's battle, in which three NPCs fight for the player.
  static engine::Task<BattleArgsPtr> EnterDemo(const pmaster::Stage& stage);
  static engine::Task<BattleArgsPtr> EnterTutorial(const pmaster::Stage& stage);
};

}  // namespace battle
