// Solid shapes in the world, how far things are from them and where a moving ball first touches them.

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
  glm::vec3 direction{0, -1, 0};  // of length 1
  glm::vec3 At(float distance) const { return origin + direction * distance; }
};

// All points so near to a line from `a` to `b`; a ball if both are one.
struct Capsule {
  glm::vec3 a{0}, b{0};
  float radius = 0;
};

struct OrientedBox {
  glm::vec3 center{0};
  glm::vec3 half{0.5f};
  glm::quat rotation{1, 0, 0, 0};
};

// Ground: heights at the crossings of a grid that starts at `corner` and runs along x, then z. Beyond it there is none.
struct HeightMap {
  glm::vec3 corner{0};
  float cell = 1;
  int columns = 0, rows = 0;                               // crossings
  float scale = 1;                                         // of the heights
  std::shared_ptr<const std::vector<float>> heights = {};  // shared by copies that stand elsewhere

  static HeightMap Flat(float size, float height = 0);  // a square around the origin

  std::optional<float> Height(float x, float z) const;
  glm::vec3 Normal(float x, float z) const;
};

using Shape = std::variant<Capsule, OrientedBox, HeightMap>;

struct Impact {
  float distance;  // that the ball had moved
  glm::vec3 point;
  glm::vec3 normal;  // away from the shape
};

// Where a ball of that radius, 0 for a ray, first touches the shape on its way. What it already touches at its start
// doesn't count.
std::optional<Impact> Cast(const Ray& ray, float radius, float length, const Shape& shape);

// Whether two shapes share room. Boxes and ground don't notice each other, only round shapes.
bool Overlap(const Shape& one, const Shape& other);

}  // namespace engine
