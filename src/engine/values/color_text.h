// Colours as tables write them.

#pragma once

#include <optional>
#include <string_view>

#include "engine/values/color.h"

namespace engine {

// Hexadecimal digits: RGB, RGBA, RRGGBB or RRGGBBAA. None if it is anything else.
std::optional<Color> ParseColor(std::string_view digits);

}  // namespace engine
