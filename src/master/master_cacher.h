// Loads the master data from the last run's file, or from the server if it has a newer version.

#pragma once

#include "engine/task/task.h"

namespace master {

struct MasterCacher {
  // Called at the title, once the server has sent its version (net::DataVersions). Returns false if tables are missing
  // or damaged and the player chose to restart the client.
  static engine::Task<bool> DownloadMaster();
  // Tells whether tables are loaded. Texts and constants mustn't be requested before.
  static bool Initialized();
};

}  // namespace master
