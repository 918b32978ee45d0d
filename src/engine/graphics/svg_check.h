// Finds SVG documents on which the rasteriser would crash or take too long, as it trusts its input.

#pragma once

#include <string_view>

namespace engine {

// Throws FormatError with the reason.
void CheckSvg(std::string_view document);

}  // namespace engine
