#include "engine/io/sync_folder.h"

#include <fcntl.h>
#include <unistd.h>

namespace engine {

void SyncFolder(const std::filesystem::path& folder) {
  const int names = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (names < 0) return;
  fsync(names);
  close(names);
}

}  // namespace engine
