// The dialogs that end a battle. Each closes when its task is destroyed.

#pragma once

#include "engine/task/task.h"

namespace proto {
enum ContentsType_Enum : int;
}

namespace battle {

struct BattleDialog {
  // Returns whether the player gives up.
  static engine::Task<bool> ConfirmRetire(proto::ContentsType_Enum contents);
  static engine::Task<bool> ConfirmGvgRetire();
  // Shown after a failed resume. Closes after ten seconds.
  static engine::Task<> ShowForceQuit();
};

}  // namespace battle
