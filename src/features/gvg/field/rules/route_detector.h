// Lists the points or cells on the straight line between two places of the field.

#pragma once

#include <span>

#include "features/gvg/field/rules/map_util.h"

namespace gvg {

// Both results include start and end, and are valid until the next call of the same function.
struct RouteDetector {
  static std::span<const Cell> SearchRoute(Cell start, Cell end);
  // One point per cell length.
  static std::span<const Pos> SearchRoute(Pos start, Pos end);
};

}  // namespace gvg
