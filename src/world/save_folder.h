// The files in which a world is saved. Those that change together are replaced together: whenever the world ends, all
// are as they were or all are new.

#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/io/file_lock.h"

namespace world {

class SaveFolder {
 public:
  using Texts = std::map<std::string, std::string>;  // by file name

  // Finishes what the last world was about when it ended. Throws while another world is using the folder: each would
  // overwrite what happens in the other.
  explicit SaveFolder(std::filesystem::path folder);
  ~SaveFolder();
  SaveFolder(const SaveFolder&) = delete;

  // Where players reach this world, for whoever tries to start another.
  void ShowAddress(const std::string& address) const { lock.Write(address); }

  std::vector<std::filesystem::path> Files() const;

  // Throws if they can't be written, as on a full disk.
  void Replace(Texts texts);
  // Logs that instead, and writes them along with the next that can be.
  void ReplaceWhenPossible(const Texts& texts);

 private:
  void CleanUp() const;  // drops a change that wasn't written whole, and finishes one that was

  const std::filesystem::path folder;
  const engine::FileLock lock;
  Texts late;
};

}  // namespace world
