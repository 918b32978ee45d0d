// The save files of a world. Files that change together are replaced together, even if the program crashes meanwhile:
// either all are old or all are new.

#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/io/file_lock.h"

namespace world {

class SaveFolder {
 public:
  using Texts = std::map<std::string, std::string>;  // contents by file name

  // Finishes or drops a change during which the last world ended. Throws if another world is using the folder, since
  // each would overwrite the other's saves.
  explicit SaveFolder(std::filesystem::path folder);
  ~SaveFolder();
  SaveFolder(const SaveFolder&) = delete;

  // Notes the address of this world, for the error that a second one throws.
  void ShowAddress(const std::string& address) const { lock.Write(address); }

  std::vector<std::filesystem::path> Files() const;

  // Throws if the files can't be written, such as on a full disk.
  void Replace(Texts texts);
  // The same, but failures are logged, and the files are written with the next change.
  void ReplaceWhenPossible(const Texts& texts);

 private:
  void CleanUp() const;  // drops a change that wasn't written whole, and finishes one that was

  const std::filesystem::path folder;
  const engine::FileLock lock;
  Texts late;
};

}  // namespace world
