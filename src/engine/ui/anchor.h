// The nine positions within a rectangle, row by row from the top.

#pragma once

#include <glm/vec2.hpp>

namespace engine {

enum class Anchor {
  UpperLeft = 0,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight,
};

// Returns the relative position; (0, 0) is the lower left corner.
inline glm::vec2 PointOf(Anchor anchor) {
  const int index = static_cast<int>(anchor);
  return {(index % 3) * 0.5f, 1 - (index / 3) * 0.5f};
}

}  // namespace engine
