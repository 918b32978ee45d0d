/*
 * Cuts a mesh off at a boundary along one axis. Each triangle first gets its texture coordinates
 * limited to the value at the boundary, then all positions are clamped to the kept rectangle. This
 * order matters, because the texture values are interpolated from the uncut positions.
 */
#include "ui/effects/sliced_image_filling.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "ui/effects/vertex_util.h"

namespace ui {
namespace {

using engine::Rect;

float ValidAmount(float amount) { return amount > 0 ? std::min(amount, 1.0f) : 0; }

// Returns the texture coordinate at which the boundary cuts a triangle.
float TextureAt(float boundary, const Rect& place, const Rect& uv, int axis) {
  const float size = place.Size()[axis];
  // A triangle without extent on this axis has nothing to interpolate, and the division would
  // fail.
  if (size == 0) return uv.Max()[axis];
  // For a triangle from 40 to 80 with coordinates 0.2 to 0.6, a boundary at 50 gives 0.3. The
  // minimum keeps triangles before the boundary at their own largest coordinate.
  return uv.Min()[axis] + (std::min(place.Max()[axis], boundary) - place.Min()[axis]) / size * uv.Size()[axis];
}

}  // namespace

void FillSlices(engine::UiMesh& vertexes, FillMethod method, float amount) {
  if (method != FillMethod::Horizontal && method != FillMethod::Vertical) return;
  const int axis = method == FillMethod::Horizontal ? 0 : 1;

  const Rect whole = GetRect(vertexes);
  auto size = whole.Size();
  // A width of 200 with amount 0.25 keeps 50.
  size[axis] *= ValidAmount(amount);
  const Rect kept = Rect::Between(whole.Min(), whole.Min() + size);

  for (size_t first = 0; first + 3 <= vertexes.size(); first += 3) {
    const std::span triangle(&vertexes[first], 3);
    glm::vec2 uvMax(1);
    uvMax[axis] = TextureAt(kept.Max()[axis], GetRect(triangle), GetUVRect(triangle), axis);
    for (auto& vertex : triangle) {
      vertex.uv[0] = {Rect::Between({0, 0}, uvMax).Clamp(glm::vec2(vertex.uv[0])), 0, 0};
    }
  }
  for (auto& vertex : vertexes) vertex.position = {kept.Clamp(glm::vec2(vertex.position)), vertex.position.z};
}

void SlicedImageFilling::Created() {
  const auto* const image = Object().Get<engine::Image>();
  SetEnabled(image && image->Type() == engine::ImageType::Sliced);
}

void SlicedImageFilling::SetFillMethod(FillMethod value) {
  fillMethod = value;
  SetVerticesDirty();
}

void SlicedImageFilling::SetFillAmount(float value) {
  fillAmount = ValidAmount(value);
  SetVerticesDirty();
}

}  // namespace ui
