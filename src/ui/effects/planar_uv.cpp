/*
 * Lays a flat pattern over a mesh by counting each vertex's distance from the minimum corner of
 * the bounds in tiles.
 */
#include "ui/effects/planar_uv.h"

#include "engine/random/random.h"

namespace ui {

void UIUV2Create::Enabled() {
  if (xRandomOffset) offset.x = engine::SharedRandom().Range(0.f, 1.f);
  if (yRandomOffset) offset.y = engine::SharedRandom().Range(0.f, 1.f);
  MeshEffect::Enabled();
}

void UIUV2Create::ModifyMesh(engine::UiMesh& mesh) {
  const engine::Rect bounds = engine::BoundsOf(mesh);
  if (bounds.width <= 0 || bounds.height <= 0) return;
  const glm::vec2 custom(tileSize->x > 0 ? tileSize->x : 1, tileSize->y > 0 ? tileSize->y : 1);
  const glm::vec2 tile = customSize ? custom : bounds.Size();
  for (auto& vertex : mesh) {
    // With a width of 500 and tiles of 200, u runs from 0 to 2.5, plus the offset.
    glm::vec4& uv = vertex.uv[uv1 ? 0 : 1];
    uv = {(glm::vec2(vertex.position) - bounds.Min()) / tile + offset, uv.z, uv.w};
  }
}

}  // namespace ui
