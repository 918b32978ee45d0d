// Finds SVG documents on which the rasteriser would crash or take too long, as it trusts its input.

#pragma once

#include <string_view>

namespace engine {

// Throws FormatError with the reason. Returns how many times the shapes may fill the picture, as drawing them takes
// that long. `side` is the picture's shorter one, which counts without a viewBox.
double CheckSvg(std::string_view document, double side);

}  // namespace engine
