// For players whose downloads have gone wrong, in the title's support menu.

#pragma once

#include "engine/task/task.h"

namespace assets {

struct CacheClear {
  // Asks the player, deletes all that was downloaded, and downloads the master data and the resource list again.
  static engine::Task<> Async();
};

}  // namespace assets
