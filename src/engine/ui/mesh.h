// The mesh of a graphic: a list of triangles with three separate corners each.

#pragma once

#include <array>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <vector>

#include "engine/values/color.h"
#include "engine/values/rect.h"

namespace engine {

struct UiVertex {
  glm::vec3 position{0, 0, 0};
  glm::vec3 normal{0, 0, -1};
  glm::vec4 tangent{1, 0, 0, -1};
  Color32 color{255, 255, 255, 255};
  // Texture coordinates; the first set is the picture's, mesh effects may use the others.
  std::array<glm::vec4, 4> uv{};
};

using UiMesh = std::vector<UiVertex>;

Rect BoundsOf(const UiMesh& mesh);

// Adds six corners: (left, bottom), (left, top), (right, top), (right, top), (right, bottom), (left, bottom).
void AddQuad(UiMesh& mesh, const Rect& place, const Rect& uv, Color32 color);

// Adds the part of a rectangle that a clock hand has passed after `part` of a turn; nothing at 0.
void AddPie(UiMesh& mesh, const Rect& place, const Rect& uv, float part, Color32 color);

// The lines that divide a picture into nine parts, from left to right and from bottom to top.
struct GridLines {
  std::array<float, 4> x{}, y{};
};

// Adds nine quads, column by column from the left, each column from the bottom. Quad 4 is the centre, which may be left
// out. Mesh effects rely on this order.
void AddNineSlices(UiMesh& mesh, const GridLines& place, const GridLines& uv, Color32 color, bool fillCenter = true);

}  // namespace engine
