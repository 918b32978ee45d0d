// Some packages keep their files in an archive that sound and film players can't read.

#pragma once

#include "engine/task/task.h"

namespace scene {

// Unpacks them once for each build. False if some could not be read or written; then the next start tries again.
engine::Task<bool> CopyExpansionFiles();

}  // namespace scene
