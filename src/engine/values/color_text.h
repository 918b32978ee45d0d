// Parses colours in tables.

#pragma once

#include <optional>
#include <string_view>

#include "engine/values/color.h"

namespace engine {

// Reads hexadecimal digits: RGB, RGBA, RRGGBB or RRGGBBAA. None for anything else.
std::optional<Color> ParseColor(std::string_view digits);

}  // namespace engine
