// Axis-aligned rectangles; y points up.

#pragma once

#include <algorithm>
#include <glm/vec2.hpp>

namespace engine {

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;

  static Rect Between(glm::vec2 min, glm::vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

  float XMax() const { return x + width; }
  float YMax() const { return y + height; }
  glm::vec2 Min() const { return {x, y}; }
  glm::vec2 Max() const { return {XMax(), YMax()}; }
  glm::vec2 Size() const { return {width, height}; }
  glm::vec2 Center() const { return {x + width / 2, y + height / 2}; }

  // The left and lower edges are part of the rectangle, the others aren't.
  bool Contains(glm::vec2 p) const { return p.x >= x && p.y >= y && p.x < XMax() && p.y < YMax(); }
  glm::vec2 Clamp(glm::vec2 p) const {
    return {std::max(x, std::min(XMax(), p.x)), std::max(y, std::min(YMax(), p.y))};
  }
};

}  // namespace engine
