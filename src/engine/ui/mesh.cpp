#include "engine/ui/mesh.h"

namespace engine {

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
