// Brings a player back into the battle that they were cut off from.

#pragma once

#include "engine/task/task.h"

namespace home {

struct BattleResumePresenter {
  // After the login: ends a battle that went on without the player, and goes back into one that is still open. Whether
  // the client is on its way there.
  static engine::Task<bool> ResumeAsync();
};

}  // namespace home
