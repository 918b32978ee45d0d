// Brings a player back into the battle that they were cut off from.

#pragma once

#include "engine/task/task.h"

namespace pmisc {
class BattleMember;
}
namespace scene {
struct BattleSceneArgs;
}

namespace ui {

class BattleResumePresenter {
 public:
  // Whether the client is on its way to the battle. Without an open one the answer is there at once.
  engine::Task<bool> ResumeAsync(const pmisc::BattleMember* battle);

  // For whoever re-enters the room: the first of these counts.
  void Succeed(const std::shared_ptr<scene::BattleSceneArgs>& battle);
  void Fail() { result.SetResult(false); }  // the battle is over, or was given up
  void Error() { Fail(); }

 private:
  const engine::TaskSource<bool> result;
  rx::SerialDisposable resuming;
};

}  // namespace ui
