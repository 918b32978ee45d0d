#include "scene/window/safe_area.h"

#include <algorithm>

#include "engine/device/services.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/box.h"
#include "engine/ui/rect_transform.h"

namespace scene {
namespace {

glm::vec2 ScreenSize() {
  const auto& size = engine::AppServices().screen.size;
  return {size.width, size.height};
}

// Returns the lower left and the upper right corner, relative to the screen.
std::pair<glm::vec2, glm::vec2> SafeCorners() {
  const auto& area = engine::AppServices().screen.safeArea;
  return {glm::vec2(area.x, area.y) / ScreenSize(),
          glm::vec2(area.x + area.width, area.y + area.height) / ScreenSize()};
}

}  // namespace

bool HasSafeArea() {
  const glm::vec2 screen = ScreenSize();
  return engine::AppServices().screen.safeArea != engine::ScreenArea{0, 0, screen.x, screen.y};
}

void SafeAreaBounds::Created() {
  auto [low, high] = SafeCorners();
  if (ignore == Ignore::Horizontal) low.x = 0, high.x = 1;
  if (ignore == Ignore::Vertical) low.y = 0, high.y = 1;
  engine::RectTransform::Of(Object()).SetAnchors(low, high);
}

void SafeAreaPadding::Created() {
  if (!HasSafeArea()) return;
  const auto [low, high] = SafeCorners();
  const glm::vec2 screen = engine::ScreenRect().Size(), start = low * screen, end = (1.f - high) * screen;
  auto& box = *Object().Get<engine::Box>();
  engine::BoxRules rules = box.Rules();
  rules.padding.left += start.x;
  rules.padding.bottom += start.y;
  rules.padding.right += end.x;
  rules.padding.top += end.y;
  box.SetRules(rules);
}

void SafeAreaScaler::Created() {
  if (!HasSafeArea()) return;
  // Compare canvas units instead of pixels, as canvases are already scaled to the screen.
  const glm::vec2 fits = engine::ScreenRect().Size() / glm::vec2(referenceResolution);
  const float scale = std::min({1.f, fits.x, fits.y});
  Object().Transform().SetLocalScale({scale, scale, 1});
}

void SafeAreaOffset::Created() {
  if (!HasSafeArea()) return;
  auto& rectangle = engine::RectTransform::Of(Object());
  rectangle.SetAnchoredPosition(rectangle.AnchoredPosition() + glm::vec2(offset));
}

}  // namespace scene
