// What happens when the server has counted progress.

#pragma once

#include "engine/task/task.h"

namespace goals {

// Posts a notice for each mission that has become complete, and updates the mission badge.
engine::Task<> CompleteMissionNotify();

}  // namespace goals
