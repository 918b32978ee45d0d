// Loads the ground of a battle field before its war is entered.

#pragma once

#include <cstdint>

#include "engine/task/task.h"

namespace gvg {

// Stores the map in MapReader. Open the war's socket only afterwards.
engine::Task<> FetchMapAsync(uint32_t battleFieldId);

}  // namespace gvg
