// Solid shapes, the distances to them, and where a moving ball first hits them.

#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <optional>
#include <variant>
#include <vector>

namespace engine {

struct Ray {
  glm::vec3 origin{0};
  glm::vec3 direction{0, -1, 0};  // normalised
  glm::vec3 At(float distance) const { return origin + direction * distance; }
};

// All points within `radius` of the line from `a` to `b`; a ball if both are equal.
struct Capsule {
  glm::vec3 a{0}, b{0};
  float radius = 0;
};

struct OrientedBox {
  glm::vec3 center{0};
  glm::vec3 half{0.5f};
  glm::quat rotation{1, 0, 0, 0};
};

// Ground as a grid of heights. It starts at `corner` and continues along x, then z. There is no ground beyond it.
struct HeightMap {
  glm::vec3 corner{0};
  float cell = 1;
  int columns = 0, rows = 0;                               // number of grid points
  float scale = 1;                                         // factor for the heights
  std::shared_ptr<const std::vector<float>> heights = {};  // shared by copies in other places

  static HeightMap Flat(float size, float height = 0);  // a square centred at the origin

  std::optional<float> Height(float x, float z) const;
  glm::vec3 Normal(float x, float z) const;
};

using Shape = std::variant<Capsule, OrientedBox, HeightMap>;

struct Impact {
  float distance;  // distance that the ball has moved
  glm::vec3 point;
  glm::vec3 normal;  // points away from the shape
};

// Returns where a moving ball (a ray if the radius is 0) first hits the shape. A shape that it touches at its start is
// ignored.
std::optional<Impact> Cast(const Ray& ray, float radius, float length, const Shape& shape);

// Tells whether two shapes overlap. At least one must be round: overlaps between boxes and ground aren't detected.
bool Overlap(const Shape& one, const Shape& other);

}  // namespace engine
