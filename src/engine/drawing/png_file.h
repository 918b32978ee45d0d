// Encodes PNG files row by row, so that the whole picture needn't be in memory.

#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/values/color.h"

namespace engine {

// Calls `row` once for each row, from the top down. Row 0 is the lowest, as in a Bitmap.
std::string EncodePng(int width, int height, const std::function<std::vector<Color32>(int y)>& row);

}  // namespace engine
