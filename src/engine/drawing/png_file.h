// PNG files, encoded row by row: the picture needn't be in memory as a whole.

#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/values/color.h"

namespace engine {

// `row` is asked for each row once, from the top; 0 is the lowest, as in a Bitmap.
std::string EncodePng(int width, int height, const std::function<std::vector<Color32>(int y)>& row);

}  // namespace engine
