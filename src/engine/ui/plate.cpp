#include "engine/ui/plate.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <numbers>

#include "engine/ui/colored_mesh.h"

namespace engine {
namespace {

constexpr float kRimFade = 1.5f;  // the width in units over which the rim fades, for anti-aliasing

// Returns the number of steps for a round corner, which then deviates from a circle by up to a third of a unit. Few
// steps matter, as a screen may have a hundred plates.
int CornerSteps(float radius) { return std::clamp(int(std::ceil(std::sqrt(radius))), 1, 8); }

// Returns the outline of the rounded rectangle, `inset` units inside.
std::vector<glm::vec2> Contour(const Rect& place, float radius, float inset) {
  const float most = std::min(place.width, place.height) / 2;
  const float round = std::min(radius, most);
  const int steps = CornerSteps(round);
  std::vector<glm::vec2> points;
  for (int quarter = 0; quarter < 4; ++quarter) {
    const bool isRight = quarter == 0 || quarter == 3, isTop = quarter < 2;
    const glm::vec2 middle{isRight ? place.XMax() - round : place.x + round,
                           isTop ? place.YMax() - round : place.y + round};
    for (int step = 0; step <= steps; ++step) {
      const float angle = std::numbers::pi_v<float> / 2 * (float(quarter) + float(step) / float(steps));
      points.push_back(middle + glm::vec2(std::cos(angle), std::sin(angle)) * (round - inset));
    }
  }
  return points;
}

}  // namespace

void AddPlate(UiMesh& mesh, const Rect& place, const Color& color, const PlateLook& look) {
  const auto paint = [&](glm::vec2 point) {
    const float height = place.height > 0 ? (point.y - place.y) / place.height : 1;
    return ColoredPoint{point, (color * glm::mix(look.shade, 1.0f, height)).WithAlpha(color.a)};
  };
  const auto rim = Contour(place, look.radius, 0), fade = Contour(place, look.radius, -kRimFade);
  const auto inner = Contour(place, look.radius, std::max(0.f, look.edgeWidth - kRimFade));
  const auto innerFade = Contour(place, look.radius, look.edgeWidth);
  const ColoredPoint middle = paint(place.Center());
  // Draw the fill first, as its triangles would cover parts of the rim.
  for (size_t i = 0; color.a > 0 && i < rim.size(); ++i)
    AddTriangle(mesh, middle, paint(rim[i]), paint(rim[(i + 1) % rim.size()]));
  for (size_t i = 0; i < rim.size(); ++i) {
    const size_t next = (i + 1) % rim.size();
    const auto ring = [&](const std::vector<glm::vec2>& outside, const std::vector<glm::vec2>& inside, Color from,
                          Color to) {
      if (from.a <= 0 && to.a <= 0) return;
      AddTriangle(mesh, {outside[i], from}, {outside[next], from}, {inside[next], to});
      AddTriangle(mesh, {inside[next], to}, {inside[i], to}, {outside[i], from});
    };
    ring(rim, inner, look.edge, look.edge);
    ring(inner, innerFade, look.edge, look.edge.WithAlpha(0));
    ring(fade, rim, look.edge.WithAlpha(0), look.edge);
  }
}

}  // namespace engine
