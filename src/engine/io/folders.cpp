#include "engine/io/folders.h"

#include <cstdlib>

namespace engine {
namespace {

std::filesystem::path PersonalData() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return data;
  if (const char* home = std::getenv("HOME"); home && *home) return std::filesystem::path(home) / ".local" / "share";
  return std::filesystem::temp_directory_path();
}

}  // namespace

Folders& AppFolders() {
  static Folders folders{"data", PersonalData() / "lumo"};
  return folders;
}

}  // namespace engine
