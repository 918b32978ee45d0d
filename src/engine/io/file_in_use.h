// Finds downloaded files that end the client, so that they can't do it at every start. While a file is read, an empty
// file in the folder "reading" beside it bears its name. It outlasts a crash, and the next start finds it:
//
//   DeleteFilesLeftInUse(folder);             // once, before any file in it is read
//   const FileInUse mark(folder / "tables");  // while it is read and decoded

#pragma once

#include <filesystem>
#include <set>
#include <string>

namespace engine {

class FileInUse {
 public:
  // Marks nothing for an empty path, and for files without such a folder, such as those in the client's package.
  explicit FileInUse(const std::filesystem::path& file);
  ~FileInUse();
  FileInUse(const FileInUse&) = delete;
  FileInUse& operator=(const FileInUse&) = delete;

  // The file that this thread is reading; empty if there is none. Content that is decoded later remembers it.
  static const std::filesystem::path& Current();

 private:
  std::filesystem::path mark, outer;
};

// Deletes the files that an earlier run was reading when it ended, as they may be damaged. Returns the names of those
// to which this has happened more than once: another copy doesn't help.
std::set<std::string> DeleteFilesLeftInUse(const std::filesystem::path& folder);

// Forgets how often the client has ended while it read that file, as when a player wants to try it again.
void ForgetEnds(const std::filesystem::path& file);

}  // namespace engine
