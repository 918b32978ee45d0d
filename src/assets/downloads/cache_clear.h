// Repairs broken downloads; in the support menu of the title screen.

#pragma once

#include "engine/task/task.h"

namespace assets {

struct CacheClear {
  // Asks the player for confirmation, deletes all downloaded files, and downloads the master data and the resource list
  // again.
  static engine::Task<> Async();
};

}  // namespace assets
