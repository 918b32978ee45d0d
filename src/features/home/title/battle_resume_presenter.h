// Returns a player to an interrupted battle.

#pragma once

#include "engine/task/task.h"

namespace home {

struct BattleResumePresenter {
  // Call it after the login. It ends background battles and enters a battle that is still open. Returns true if the
  // scene changes to that battle.
  static engine::Task<bool> ResumeAsync();
};

}  // namespace home
