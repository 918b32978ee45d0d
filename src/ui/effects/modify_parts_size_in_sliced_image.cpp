/*
 * Resizes the centre or the borders of a nine-slice mesh after it has been built. The four grid
 * lines of each axis are read from the vertices, the two inner lines are moved, and the result is
 * written back to the positions. The outer lines stay where they are, so the image keeps its total
 * size. The component picks the mode and requires a sliced image with a sprite.
 */
#include "ui/effects/modify_parts_size_in_sliced_image.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "ui/effects/vertex_util.h"

namespace ui {
namespace {

using Lines = std::array<float, 4>;  // on one axis

constexpr size_t kNineSlices = 54;

// Slices follow each other upwards within a column, six vertices each. Vertex 41 belongs to slice
// 6, the lowest of the right column, so its x is the third vertical line.
engine::GridLines ReadGrid(const engine::UiMesh& v) {
  return {{v[0].position.x, v[4].position.x, v[41].position.x, v[40].position.x},
          {v[0].position.y, v[1].position.y, v[12].position.y, v[13].position.y}};
}

void WriteGrid(engine::UiMesh& vertexes, const engine::GridLines& lines) {
  engine::UiMesh moved;
  // The lines also serve as texture coordinates here, which are discarded: only x and y are
  // copied, so the mesh keeps its own texture coordinates.
  engine::AddNineSlices(moved, lines, lines, {});
  for (size_t i = 0; i < kNineSlices; ++i) {
    vertexes[i].position.x = moved[i].position.x;
    vertexes[i].position.y = moved[i].position.y;
  }
}

// Distributes the remaining size over the borders in their current proportion.
void FitCenter(Lines& lines, float center) {
  const float left = lines[1] - lines[0], right = lines[3] - lines[2];
  // Without borders there is no proportion to keep, and the division below would fail.
  if (left + right == 0) return;
  const float rest = std::max(0.0f, lines[3] - lines[0] - center);
  lines[1] = lines[0] + rest * (left / (left + right));
  lines[2] = lines[3] - rest * (right / (left + right));
}

void FitBorders(Lines& lines, float thickness) {
  // A size of 100 with thickness 30 gives lines at 30 and 70. With thickness 60, both meet at 50
  // and the centre vanishes.
  const bool fits = lines[3] - lines[0] >= 2 * thickness;
  const float middle = (lines[0] + lines[3]) / 2;
  lines[1] = fits ? lines[0] + thickness : middle;
  lines[2] = fits ? lines[3] - thickness : middle;
}

}  // namespace

void SetCenterSize(engine::UiMesh& vertexes, glm::vec2 size) {
  if (vertexes.size() != kNineSlices) return;
  auto grid = ReadGrid(vertexes);
  FitCenter(grid.x, size.x);
  FitCenter(grid.y, size.y);
  WriteGrid(vertexes, grid);
}

void SetOuterSize(engine::UiMesh& vertexes, glm::vec2 thickness) {
  if (vertexes.size() != kNineSlices) return;
  auto grid = ReadGrid(vertexes);
  FitBorders(grid.x, thickness.x);
  FitBorders(grid.y, thickness.y);
  WriteGrid(vertexes, grid);
}

glm::vec2 OriginalCenterSize(const engine::UiMesh& vertexes, glm::vec2 textureSize) {
  // This check also keeps short meshes away from the centre lookup, which throws for them.
  if (vertexes.size() != kNineSlices) return {0, 0};
  return GetNiceSlicedSpriteCenterUVRect(vertexes).Size() * textureSize;
}

ModifyPartsSizeInSlicedImage::ModifyPartsSizeInSlicedImage() = default;
ModifyPartsSizeInSlicedImage::~ModifyPartsSizeInSlicedImage() = default;

void ModifyPartsSizeInSlicedImage::SetParts(PartsSize mode, glm::vec2 value) {
  size = mode;
  if (mode == PartsSize::SpecifyCenterSize) centerSizeValue = value;
  if (mode == PartsSize::SpecifyOuterSize) outerSizeValue = value;
  SetVerticesDirty();
}

void ModifyPartsSizeInSlicedImage::ModifyMesh(engine::UiMesh& mesh) {
  const auto* const image = targetImage ? targetImage.Get() : Object().Get<engine::Image>();
  const auto* const sprite = image ? image->Sprite().get() : nullptr;
  if (!sprite || image->Type() != engine::ImageType::Sliced) return;
  const auto* const texture = sprite->texture.get();
  switch (size) {
    case PartsSize::OriginalCenterSize:
      // Without a texture the centre size is 0, so existing borders take up the whole image.
      return SetCenterSize(
          mesh, OriginalCenterSize(mesh, texture ? glm::vec2(texture->width, texture->height) : glm::vec2(0)));
    case PartsSize::SpecifyCenterSize:
      return SetCenterSize(mesh, centerSizeValue);
    case PartsSize::SpecifyOuterSize:
      return SetOuterSize(mesh, outerSizeValue);
  }
}

}  // namespace ui
