// The dialogs that end a battle. Each closes when its task is dropped.

#pragma once

#include "engine/task/task.h"

namespace battle {

struct BattleDialog {
  // Whether the player gives up.
  static engine::Task<bool> ConfirmRetire();
  static engine::Task<bool> ConfirmGvgRetire();
  // After a failed resume. Closes by itself after ten seconds.
  static engine::Task<> ShowForceQuit();
};

}  // namespace battle
