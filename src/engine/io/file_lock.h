// A file that one program at a time holds. The system releases it when that program ends, however it ends.

#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

class FileLock {
 public:
  // Makes the file if there is none. Throws if that is impossible. Where the file system has no locks, it is held with
  // a warning.
  explicit FileLock(const std::filesystem::path& file);
  ~FileLock();
  FileLock(const FileLock&) = delete;
  FileLock& operator=(const FileLock&) = delete;

  bool IsHeld() const { return isHeld; }  // false: by somebody else
  // What others find in the file while it is held. On a full disk they find nothing.
  void Write(std::string_view text) const;

 private:
  const int number;
  bool isHeld = false;
};

}  // namespace engine
