/*
 * Recolours each vertex by its place between the mesh's lowest and highest projection on a
 * direction. ModifyMesh picks the direction and the blend from the gradation type. The setters
 * only store a value and mark the vertices dirty, so the new colours appear when the mesh is next
 * modified.
 */
#include "ui/effects/gradient_image.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace ui {
namespace {

// The range of a mesh along a direction.
class Extent {
 public:
  // An empty mesh leaves low above high, which IsEmpty also reports as empty.
  Extent(const engine::UiMesh& mesh, glm::vec2 direction) : direction(direction) {
    for (const auto& vertex : mesh) {
      low = std::min(low, Project(vertex));
      high = std::max(high, Project(vertex));
    }
  }
  // The tolerance grows with the coordinates, as float rounding does. Check this before ShareAt,
  // which divides by the same difference.
  bool IsEmpty() const { return high - low <= 1e-6f * std::max(std::abs(low), std::abs(high)); }
  // With projections from -50 to 150, a vertex at 0 has share 0.25.
  float ShareAt(const engine::UiVertex& vertex) const { return (Project(vertex) - low) / (high - low); }

 private:
  float Project(const engine::UiVertex& vertex) const { return glm::dot(direction, glm::vec2(vertex.position)); }

  glm::vec2 direction;
  float low = std::numeric_limits<float>::max(), high = std::numeric_limits<float>::lowest();
};

// Cuts off the fraction instead of rounding: 0.5 becomes 127, not 128.
engine::Color32 Truncated(const engine::Color& color) {
  const auto byte = [](float channel) { return static_cast<uint8_t>(std::clamp(channel, 0.f, 1.f) * 255); };
  return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

}  // namespace

void ReadValue(const engine::Layout& layout, Color4& colors) {
  // A single colour is copied to all four sides; a record is read key by key.
  if (!layout.IsRecord()) {
    layout.Read(colors.top);
    colors.bottom = colors.left = colors.right = colors.top;
    return;
  }
  engine::ReadIfGiven(layout, "top", colors.top);
  engine::ReadIfGiven(layout, "bottom", colors.bottom);
  engine::ReadIfGiven(layout, "left", colors.left);
  engine::ReadIfGiven(layout, "right", colors.right);
}

void UIGradientImage::SetGradationType(GradationType value) {
  useGradationType = value;
  SetVerticesDirty();
}

void UIGradientImage::SetAngle(float degrees) {
  angle = degrees;
  SetVerticesDirty();
}

void UIGradientImage::ChangeColor(const Color4& value) {
  colors = value;
  SetVerticesDirty();
}

void UIGradientImage::SetColorAlpha(float alpha) {
  // Only top and bottom take the new alpha; left and right keep theirs.
  ChangeColor({colors->top.WithAlpha(alpha), colors->bottom.WithAlpha(alpha), colors->left, colors->right});
}

void UIGradientImage::ModifyMesh(engine::UiMesh& mesh) {
  // Sine comes first because the angle runs clockwise from up: 0 gives (0, 1) and 90 gives (1, 0).
  const glm::vec2 up(std::sin(glm::radians(angle.Get())), std::cos(glm::radians(angle.Get())));
  if (useGradationType == GradationType::FourColor) return BlendFour(mesh, {0, 1});
  if (useGradationType == GradationType::AngleFourColor) return BlendFour(mesh, up);
  BlendTwo(mesh, up);
}

void UIGradientImage::BlendTwo(engine::UiMesh& mesh, glm::vec2 up) const {
  const Extent extent(mesh, up);
  // Without any extent there is no gradient to place, so the vertices keep their colours.
  if (extent.IsEmpty()) return;
  const bool fromOwn = useGradationType == GradationType::AngleVertexColor;
  for (auto& vertex : mesh) {
    // The vertex's own colour counts only for AngleVertexColor; otherwise it is replaced, alpha
    // included.
    const engine::Color base = fromOwn ? engine::Color::From(vertex.color) : colors->bottom;
    vertex.color = Lerp(base, colors->top, extent.ShareAt(vertex)).ToBytes();
  }
}

void UIGradientImage::BlendFour(engine::UiMesh& mesh, glm::vec2 up) const {
  // The second direction is `up` turned 90 degrees clockwise, so (0, 1) gives (1, 0), from left to
  // right.
  const Extent vertical(mesh, up), horizontal(mesh, {up.y, -up.x});
  if (vertical.IsEmpty() || horizontal.IsEmpty()) return;
  for (auto& vertex : mesh) {
    const engine::Color sum = Lerp(colors->bottom, colors->top, vertical.ShareAt(vertex)) +
                              Lerp(colors->left, colors->right, horizontal.ShareAt(vertex));
    // Halving makes the sum an average: a vertical 1 and a horizontal 0.5 give 0.75, stored as
    // 191.
    vertex.color = Truncated(sum * 0.5f);
  }
}

}  // namespace ui
