// Requests of the battle tutorials to the server. Each task ends with the answer. Only the master client may send them.

#pragma once

#include <cstdint>
#include <vector>

#include "engine/task/task.h"

namespace battle {

struct TutorialInteractor {
  // `parameters` are pairs of a TutorialType and its value.
  static engine::Task<> Tutorial(std::vector<int32_t> parameters);

  static engine::Task<> Stop() { return TimeControl(true); }  // stops the battle clock
  static engine::Task<> Start() { return TimeControl(false); }
  static engine::Task<> TimeControl(bool stop);
};

}  // namespace battle
