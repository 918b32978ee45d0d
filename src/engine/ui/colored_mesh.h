// A graphic of coloured triangles without a texture.

#pragma once

#include "engine/ui/mesh.h"

namespace engine {

struct ColoredPoint {
  glm::vec2 place;
  Color color;
};

inline void AddTriangle(UiMesh& mesh, const ColoredPoint& a, const ColoredPoint& b, const ColoredPoint& c) {
  for (const ColoredPoint& corner : {a, b, c}) {
    UiVertex vertex;
    vertex.position = {corner.place, 0};
    vertex.color = corner.color.ToBytes();
    mesh.push_back(vertex);
  }
}

}  // namespace engine
