// Where the client's files lie.

#pragma once

#include <filesystem>

namespace engine {

struct Folders {
  std::filesystem::path data;        // shipped with the client, read only
  std::filesystem::path persistent;  // what the client keeps between two runs

  // Files of the package; asset bundles lie in a folder for each platform: "android/title".
  std::filesystem::path Package() const { return data / "package"; }
  // What LoadResource() finds.
  std::filesystem::path Resources() const { return data / "resources"; }
};

// The folders in use; set them before anything else starts.
Folders& AppFolders();

}  // namespace engine
