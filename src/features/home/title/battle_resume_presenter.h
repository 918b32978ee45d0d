// Brings a player back into the battle that they were cut off from.

#pragma once

#include "engine/task/task.h"

namespace scene {
struct BattleSceneArgs;
}

namespace home {

class BattleResumePresenter {
 public:
  // After the login: ends a battle that went on without the player, and goes back into one that is still open. Whether
  // the client is on its way there.
  engine::Task<bool> ResumeAsync();

  // For whoever re-enters the room: the first of these counts.
  void Succeed(const std::shared_ptr<scene::BattleSceneArgs>& battle);
  void Fail() { result.SetResult(false); }  // the battle is over, or was given up
  void Error() { Fail(); }

 private:
  const engine::TaskSource<bool> result;
  rx::SerialDisposable resuming;
};

}  // namespace home
