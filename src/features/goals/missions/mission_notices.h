// Notifications about completed missions.

#pragma once

#include "engine/task/task.h"

namespace goals {

// Announces missions that were completed since the last call, and updates the mission badge.
engine::Task<> CompleteMissionNotify();

}  // namespace goals
