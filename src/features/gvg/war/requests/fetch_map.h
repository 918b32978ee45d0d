// The ground of a battle field, before its war is entered.

#pragma once

#include <cstdint>

#include "engine/task/task.h"

namespace gvg {

// MapReader has it then. The war's socket must not be opened before this is done.
engine::Task<> FetchMapAsync(uint32_t battleFieldId);

}  // namespace gvg
