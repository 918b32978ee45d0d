// Loads the master data: from the file of the last run, or from the server when it has a newer version.

#pragma once

#include "engine/task/task.h"

namespace master {

struct MasterCacher {
  // At the title, once the server has told its version (net::DataVersions). False when tables are missing or damaged
  // and the player chose to start the client anew.
  static engine::Task<bool> DownloadMaster();
  // Whether there are tables to ask; before, nobody may want a text or a constant.
  static bool Initialized();
};

}  // namespace master
