// The folders with the client's files.

#pragma once

#include <filesystem>

namespace engine {

struct Folders {
  std::filesystem::path data;        // shipped with the client; read-only
  std::filesystem::path persistent;  // the client's saved files

  // The packaged files. Asset bundles have a folder for each platform: "android/title".
  std::filesystem::path Package() const { return data / "package"; }
  // The files that LoadResource() finds.
  std::filesystem::path Resources() const { return data / "resources"; }
};

// The current folders; set them before anything else starts.
Folders& AppFolders();

}  // namespace engine
