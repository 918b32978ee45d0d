#include "app/save_data/save_lock.h"

#include <filesystem>

#include "engine/errors.h"
#include "engine/io/folders.h"
#include "engine/loop/callback_list.h"

namespace app {

std::unique_ptr<engine::FileLock> LockSaves() {
  const auto& folder = engine::AppFolders().persistent;
  std::unique_ptr<engine::FileLock> lock;
  engine::RunContained([&] {
    std::filesystem::create_directories(folder);
    lock = std::make_unique<engine::FileLock>(folder / "lock");
  });
  if (lock && !lock->IsHeld())
    throw engine::Error("The game is running already with the files in '" + folder.string() +
                        "'. Close it first, or choose another folder with --data.");
  return lock;
}

}  // namespace app
