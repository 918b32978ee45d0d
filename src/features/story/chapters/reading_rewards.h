// What a scenario gives when it is read for the first time. The reply doesn't list it, and the next story screen shows
// it: that to which the player comes back, or the tutorial's next one.

#pragma once

#include "engine/task/task.h"

namespace story {

engine::Task<> ReportReading(uint32_t stageId);
engine::Task<> ShowReadingRewards();  // does nothing if there is nothing new

}  // namespace story
