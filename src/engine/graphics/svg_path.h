// Measures the lines of an SVG path.

#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

struct SvgPathSize {
  double length = 0;  // at least that of all lines, along both axes; no line counts for more than `longestLine`
  size_t lines = 0;
};

// `data` is the attribute "d" of a path, or "points" of a polygon.
SvgPathSize MeasureSvgPath(std::string_view data, double longestLine);

}  // namespace engine
