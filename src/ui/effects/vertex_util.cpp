/*
 * Measures meshes by taking the smallest and largest value of a chosen vertex attribute on each
 * axis. The centre functions apply the same measurement to three corner vertices of the middle
 * slice, so they depend on the vertex order of a nine-slice mesh.
 */
#include "ui/effects/vertex_util.h"

#include <array>
#include <glm/common.hpp>
#include <limits>

#include "engine/errors.h"

namespace ui {
namespace {

template <class Point>
engine::Rect Bounds(std::span<const engine::UiVertex> vertexes, Point point) {
  // The limits start reversed, so that the first vertex replaces both.
  glm::vec2 min(std::numeric_limits<float>::max());
  glm::vec2 max(std::numeric_limits<float>::lowest());
  for (const auto& vertex : vertexes) {
    min = glm::min(min, point(vertex));
    max = glm::max(max, point(vertex));
  }
  return engine::Rect::Between(min, max);
}

// Returns the lower left and upper left corner of the centre, and the lower left corner of the slice to its upper
// right.
std::array<engine::UiVertex, 3> CenterCorners(std::span<const engine::UiVertex> vertexes) {
  // The highest index read below is 48, hence at least 49 vertices.
  if (vertexes.size() < 49) throw engine::ArgumentOutOfRange("The mesh does not have nine slices.", "vertexes");
  // With six vertices per slice, 24 and 25 start slice 4, the centre, and 48 starts slice 8, whose
  // lower left corner is the centre's upper right one.
  return {vertexes[24], vertexes[25], vertexes[48]};
}

}  // namespace

engine::Rect GetRect(std::span<const engine::UiVertex> vertexes) {
  return Bounds(vertexes, [](const auto& vertex) { return glm::vec2(vertex.position); });
}

engine::Rect GetUVRect(std::span<const engine::UiVertex> vertexes) {
  return Bounds(vertexes, [](const auto& vertex) { return glm::vec2(vertex.uv[0]); });
}

engine::Rect GetNiceSlicedSpriteCenterRect(std::span<const engine::UiVertex> vertexes) {
  return GetRect(CenterCorners(vertexes));
}

engine::Rect GetNiceSlicedSpriteCenterUVRect(std::span<const engine::UiVertex> vertexes) {
  return GetUVRect(CenterCorners(vertexes));
}

}  // namespace ui
