// What the battle tutorials ask of the server. Each task ends with its answer; only the master client may ask.

#pragma once

#include <cstdint>
#include <vector>

#include "engine/task/task.h"

namespace battle {

struct TutorialInteractor {
  // Pairs of a TutorialType and its value.
  static engine::Task<> Tutorial(std::vector<int32_t> parameters);

  static engine::Task<> Stop() { return TimeControl(true); }  // the battle clock
  static engine::Task<> Start() { return TimeControl(false); }
  static engine::Task<> TimeControl(bool stop);
};

}  // namespace battle
