// Unpacks files from packages that are archives, which sound and movie players can't read.

#pragma once

#include "engine/task/task.h"

namespace scene {

// Copies the files once for each build. Returns false if a file couldn't be copied; the next start then tries again.
engine::Task<bool> CopyExpansionFiles();

}  // namespace scene
