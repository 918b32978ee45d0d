// Waits and animations in battle time, which depends on the battle's speed.

#pragma once

#include "engine/task/waits.h"
#include "figures/time/time_manager.h"

namespace battle {

inline engine::Wait BattleSeconds(float seconds) {
  const float scale = figures::TimeManager::GlobalScale();
  return engine::Seconds(scale > 0 ? seconds / scale : seconds);
}

// Calls `show` in each frame with the progress from 0 to 1, and finally with 1.
inline engine::Task<> AnimateInBattleTime(float duration, std::function<void(float)> show) {
  for (float time = 0; time < duration; time += figures::TimeManager::DeltaTime()) {
    show(time / duration);
    co_await engine::NextFrame();
  }
  show(1);
}

}  // namespace battle
