// The rewards for reading a scenario for the first time. The server's reply doesn't list them; the next story screen
// shows them.

#pragma once

#include "engine/task/task.h"

namespace story {

engine::Task<> ReportReading(uint32_t stageId);
engine::Task<> ShowReadingRewards();  // does nothing without new rewards

}  // namespace story
