/*
 * Turns a nine-slice mesh into a symmetric frame by giving the right and lower parts the texture
 * coordinates of their mirror images. The component checks the image and the vertex count, then
 * MirrorSlices treats the mesh as a grid of 4 by 4 points, with columns counted from the left and
 * rows from the bottom.
 */
#include "ui/effects/slice_flip.h"

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"

namespace ui {
namespace {

constexpr size_t kNineSliceVertexes = 54;

struct GridPoint {
  size_t column, row;
};

// Vertex 41 is corner 5 of slice 6, which makes it column 2, row 0.
GridPoint GridPointOf(size_t vertex) {
  constexpr GridPoint kQuad[] = {{0, 0}, {0, 1}, {1, 1}, {1, 1}, {1, 0}, {0, 0}};
  const size_t slice = vertex / 6;
  return {slice / 3 + kQuad[vertex % 6].column, slice % 3 + kQuad[vertex % 6].row};
}

}  // namespace

void MirrorSlices(engine::UiMesh& mesh, const engine::Rect& place, bool flipX, bool flipY) {
  engine::UiVertex grid[4][4];
  // The grid is a snapshot: the loop below overwrites coordinates that later vertices still need.
  for (size_t i = 0; i < kNineSliceVertexes; ++i) grid[GridPointOf(i).column][GridPointOf(i).row] = mesh[i];

  // If borders would overlap, they meet in the middle.
  const glm::vec2 center = place.Center();
  const float left = std::min(grid[1][2].position.x, center.x), top = std::max(grid[1][2].position.y, center.y);
  for (size_t i = 0; i < kNineSliceVertexes; ++i) {
    const auto [column, row] = GridPointOf(i);
    engine::UiVertex& vertex = mesh[i];
    // Column 3 reads from column 0 and column 2 from column 1. Row 0 reads from row 3 and row 1
    // from row 2.
    vertex.uv[0] = grid[flipX && column > 1 ? 3 - column : column][flipY && row < 2 ? 3 - row : row].uv[0];
    if (flipX && column == 1) vertex.position.x = left;
    // For a place from 0 to 100 and a left border of 20, this line lies at 80.
    if (flipX && column == 2) vertex.position.x = 2 * center.x - left;
    if (flipY && row == 2) vertex.position.y = top;
    if (flipY && row == 1) vertex.position.y = 2 * center.y - top;
    vertex.position.z = 0;
  }
}

void UISliceFlip::ModifyMesh(engine::UiMesh& mesh) {
  const auto* const image = Object().Get<engine::Image>();
  if (!image || !image->Sprite() || image->Type() != engine::ImageType::Sliced) return;
  const engine::Rect place = image->Rectangle().Rect();
  if (place.width <= 0 || place.height < 0) return;
  if (mesh.size() < kNineSliceVertexes) {
    return engine::LogWarning(engine::Format("UIVertex vertex count is below {0}. (sprite: {1}, path: {2})",
                                             kNineSliceVertexes, image->Sprite()->name, Object().Path()));
  }
  MirrorSlices(mesh, place, flipX, flipY);
}

}  // namespace ui
