#include "engine/geometry/shapes.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>

namespace engine {
namespace {

constexpr int kSteps = 48;  // enough steps to reach single precision

glm::vec3 Nearest(const glm::vec3& point, const Capsule& capsule) {
  const glm::vec3 axis = capsule.b - capsule.a;
  const float length2 = glm::dot(axis, axis);
  const float t = length2 > 0 ? std::clamp(glm::dot(point - capsule.a, axis) / length2, 0.f, 1.f) : 0;
  const glm::vec3 onAxis = capsule.a + axis * t;
  const float distance = glm::distance(point, onAxis);
  return distance <= capsule.radius ? point : onAxis + (point - onAxis) * (capsule.radius / distance);
}

glm::vec3 Nearest(const glm::vec3& point, const OrientedBox& box) {
  const glm::vec3 local = glm::conjugate(box.rotation) * (point - box.center);
  const glm::vec3 nearest = glm::clamp(local, -box.half, box.half);
  return nearest == local ? point : box.center + box.rotation * nearest;
}

// Returns a point's distance to a convex shape, 0 inside.
template <class Convex>
float Distance(const glm::vec3& point, const Convex& shape) {
  return glm::distance(point, Nearest(point, shape));
}

// Returns the approximate height above the ground, corrected by its slope; negative below it, and far away beyond its
// edge.
float Distance(const glm::vec3& point, const HeightMap& ground) {
  const auto height = ground.Height(point.x, point.z);
  if (!height) return std::numeric_limits<float>::max();
  return (point.y - *height) * ground.Normal(point.x, point.z).y;
}

// Finds the minimum between 0 and 1 of a function that first falls, then rises. Stops at a distance of 0, inside the
// shape: the exact minimum could lie on the surface, where rounding errors are large far from the origin.
template <class F>
float Lowest(const F& distance) {
  float low = 0, high = 1;
  for (int i = 0; i < kSteps; ++i) {
    const float left = low + (high - low) / 3, right = high - (high - low) / 3;
    const float atLeft = distance(left);
    if (atLeft == 0) return left;
    if (atLeft <= distance(right))
      high = right;
    else
      low = left;
  }
  return (low + high) / 2;
}

// Finds the point between two others where a condition becomes true.
template <class F>
float FirstTrue(float before, float after, const F& isTrue) {
  for (int i = 0; i < kSteps; ++i) {
    const float middle = (before + after) / 2;
    (isTrue(middle) ? after : before) = middle;
  }
  return after;
}

template <class Convex>
std::optional<Impact> CastAt(const Ray& ray, float radius, float length, const Convex& shape) {
  // On a straight line, the distance to a convex shape first falls, then rises.
  const float reach = radius + 1e-5f * (1 + radius);
  const auto touches = [&](float at) { return Distance(ray.At(at), shape) <= reach; };
  if (touches(0)) return std::nullopt;
  const float nearest = length * Lowest([&](float part) { return Distance(ray.At(part * length), shape); });
  if (!touches(nearest)) return std::nullopt;

  const float distance = FirstTrue(0, nearest, touches);
  const glm::vec3 center = ray.At(distance), point = Nearest(center, shape);
  // A ray ends exactly on the surface, where no normal can be computed: step back a little.
  const glm::vec3 outside = radius > 0 ? center : ray.At(distance - 1e-3f * (1 + distance));
  return Impact{distance, point, glm::normalize(outside - Nearest(outside, shape))};
}

std::optional<Impact> CastAt(const Ray& ray, float radius, float length, const HeightMap& ground) {
  const auto touches = [&](float at) { return Distance(ray.At(at), ground) <= radius; };
  if (touches(0)) return std::nullopt;
  // A vertical ray hits the ground once. Other rays need steps that are small enough not to miss a ridge.
  const bool isUpright = ray.direction.x == 0 && ray.direction.z == 0;
  const float step = isUpright ? length : ground.cell / 2;
  for (float at = 0; at < length;) {
    const float next = std::min(at + step, length);
    if (touches(next)) {
      const float distance = FirstTrue(at, next, touches);
      const glm::vec3 center = ray.At(distance), normal = ground.Normal(center.x, center.z);
      return Impact{distance, center - normal * radius, normal};
    }
    at = next;
  }
  return std::nullopt;
}

float Distance(const Capsule& capsule, const Capsule& other) {
  const auto at = [&](float part) { return glm::mix(capsule.a, capsule.b, part); };
  return Distance(at(Lowest([&](float part) { return Distance(at(part), other); })), other);
}
float Distance(const Capsule& capsule, const OrientedBox& box) {
  const auto at = [&](float part) { return glm::mix(capsule.a, capsule.b, part); };
  return Distance(at(Lowest([&](float part) { return Distance(at(part), box); })), box);
}
float Distance(const Capsule& capsule, const HeightMap& ground) {
  return std::min(Distance(capsule.a, ground), Distance(capsule.b, ground));
}

}  // namespace

HeightMap HeightMap::Flat(float size, float height) {
  return {{-size / 2, 0, -size / 2}, size, 2, 2, 1, std::make_shared<std::vector<float>>(4, height)};
}

std::optional<float> HeightMap::Height(float x, float z) const {
  const float column = (x - corner.x) / cell, row = (z - corner.z) / cell;
  if (!(column >= 0 && row >= 0 && column <= float(columns - 1) && row <= float(rows - 1))) return std::nullopt;
  const int c = std::min(int(column), columns - 2), r = std::min(int(row), rows - 2);
  const auto at = [&](int dc, int dr) { return (*heights)[size_t(r + dr) * size_t(columns) + size_t(c + dc)]; };
  const float u = column - float(c), v = row - float(r);
  return corner.y + scale * glm::mix(glm::mix(at(0, 0), at(1, 0), u), glm::mix(at(0, 1), at(1, 1), u), v);
}

glm::vec3 HeightMap::Normal(float x, float z) const {
  const float step = cell / 8;
  const auto here = Height(x, z);
  // At the ground's edge, use the slope of the inner side.
  const auto slope = [&](float dx, float dz) {
    const auto after = Height(x + dx, z + dz), before = Height(x - dx, z - dz);
    const float rise = after.value_or(here.value_or(0)) - before.value_or(here.value_or(0));
    return after && before ? rise / (2 * step) : rise / step;
  };
  return glm::normalize(glm::vec3(-slope(step, 0), 1, -slope(0, step)));
}

std::optional<Impact> Cast(const Ray& ray, float radius, float length, const Shape& shape) {
  return std::visit([&](const auto& solid) { return CastAt(ray, radius, length, solid); }, shape);
}

bool Overlap(const Shape& one, const Shape& other) {
  const Capsule* capsule = std::get_if<Capsule>(&one);
  if (!capsule) return std::holds_alternative<Capsule>(other) && Overlap(other, one);
  return std::visit([&](const auto& solid) { return Distance(*capsule, solid) <= capsule->radius; }, other);
}

}  // namespace engine
