// A lock file that only one program can hold at a time. The system releases it when that program ends for any reason.

#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

class FileLock {
 public:
  // Creates the file if it is missing, and throws if that fails. On file systems without locks it counts as held, with
  // a warning.
  explicit FileLock(const std::filesystem::path& file);
  ~FileLock();
  FileLock(const FileLock&) = delete;
  FileLock& operator=(const FileLock&) = delete;

  bool IsHeld() const { return isHeld; }  // false if another program holds it
  // Writes a text that other programs can read while the lock is held. On a full disk the file stays empty.
  void Write(std::string_view text) const;

 private:
  const int number;
  bool isHeld = false;
};

}  // namespace engine
