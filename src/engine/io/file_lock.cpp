/*
 * Holds a lock on a file for as long as the object lives, so that a second program can notice the
 * first, and lets text be stored in that file.
 */
#include "engine/io/file_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

#include "engine/errors.h"
#include "engine/log.h"

namespace engine {

FileLock::FileLock(const std::filesystem::path& file) : number(open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
  if (number < 0) throw Error("Cannot open '" + file.string() + "': " + std::generic_category().message(errno));
  // Returns at once instead of waiting; EWOULDBLOCK means that another holder exists.
  isHeld = flock(number, LOCK_EX | LOCK_NB) == 0;
  if (!isHeld && errno != EWOULDBLOCK) {
    LogWarning("Cannot lock '" + file.string() + "': " + std::generic_category().message(errno) +
               ". Nothing keeps a second program from using it.");
    isHeld = true;
  }
  // Only the holder empties the file, as it may contain another holder's text.
  if (isHeld) Write("");
}

FileLock::~FileLock() { close(number); }

void FileLock::Write(std::string_view text) const {
  if (ftruncate(number, 0) != 0 || pwrite(number, text.data(), text.size(), 0) < 0)
    LogWarning("Cannot write a lock file: " + std::generic_category().message(errno));
}

}  // namespace engine
