#include "engine/ui/mesh.h"

#include <cmath>
#include <numbers>

namespace engine {
namespace {

// Returns where a clock hand meets the edge of a square, in relative coordinates.
glm::vec2 EdgeAt(float turn) {
  const float angle = turn * 2 * std::numbers::pi_v<float>;
  const glm::vec2 hand(std::sin(angle), std::cos(angle));
  return hand / std::max(std::abs(hand.x), std::abs(hand.y)) / 2.f + 0.5f;
}

}  // namespace

Rect BoundsOf(const UiMesh& mesh) {
  if (mesh.empty()) return {};
  glm::vec2 low = mesh[0].position, high = low;
  for (const UiVertex& vertex : mesh) {
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  return Rect::Between(low, high);
}

void AddPie(UiMesh& mesh, const Rect& place, const Rect& uv, float part, Color32 color) {
  const auto add = [&](glm::vec2 share) {
    UiVertex vertex;
    vertex.position = {place.Min() + place.Size() * share, 0};
    vertex.uv[0] = {uv.Min() + uv.Size() * share, 0, 0};
    vertex.color = color;
    mesh.push_back(vertex);
  };
  constexpr float kStops[] = {0, 0.125f, 0.375f, 0.625f, 0.875f, 1};  // the top and the corners, as fractions of a turn
  for (size_t i = 0; i + 1 < std::size(kStops) && kStops[i] < part; ++i) {
    add({0.5f, 0.5f});
    add(EdgeAt(kStops[i]));
    add(EdgeAt(std::min(kStops[i + 1], part)));
  }
}

void AddQuad(UiMesh& mesh, const Rect& place, const Rect& uv, Color32 color) {
  const auto corner = [&](bool right, bool top) {
    UiVertex vertex;
    vertex.position = {right ? place.XMax() : place.x, top ? place.YMax() : place.y, 0};
    vertex.uv[0] = {right ? uv.XMax() : uv.x, top ? uv.YMax() : uv.y, 0, 0};
    vertex.color = color;
    mesh.push_back(vertex);
  };
  corner(false, false);
  corner(false, true);
  corner(true, true);
  corner(true, true);
  corner(true, false);
  corner(false, false);
}

void AddNineSlices(UiMesh& mesh, const GridLines& place, const GridLines& uv, Color32 color, bool fillCenter) {
  const auto cell = [](const GridLines& lines, size_t column, size_t row) {
    return Rect::Between({lines.x[column], lines.y[row]}, {lines.x[column + 1], lines.y[row + 1]});
  };
  mesh.reserve(mesh.size() + 54);
  for (size_t column = 0; column < 3; ++column) {
    for (size_t row = 0; row < 3; ++row) {
      if (column == 1 && row == 1 && !fillCenter) continue;
      AddQuad(mesh, cell(place, column, row), cell(uv, column, row), color);
    }
  }
}

}  // namespace engine
