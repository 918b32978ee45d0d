// Keeps a second client from using the same files: each would overwrite the other's saves, and a new player's account.

#pragma once

#include <memory>

#include "engine/io/file_lock.h"

namespace app {

// Throws if another client is using the persistent folder. If the folder can't be written, returns null, and the game
// tells the player itself.
std::unique_ptr<engine::FileLock> LockSaves();

}  // namespace app
