// An empty folder for the client's files, which is removed at the end of the test.

#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>
#include <utility>

#include "engine/io/folders.h"
#include "engine/task/workers.h"

namespace support {

class TemporaryFolder {
 public:
  TemporaryFolder() {
    auto name = (std::filesystem::temp_directory_path() / "client-test-XXXXXX").string();
    path = mkdtemp(name.data());
    previous = std::exchange(engine::AppFolders().persistent, path);
  }
  ~TemporaryFolder() {
    engine::WaitForWorkers();  // one may still be saving a file
    engine::AppFolders().persistent = previous;
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  std::filesystem::path operator/(const std::string& name) const { return path / name; }

  std::filesystem::path path;

 private:
  std::filesystem::path previous;
};

}  // namespace support
