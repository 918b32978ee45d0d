#include "features/gvg/field/hud/menu_place.h"

#include <algorithm>

#include "engine/camera/camera.h"
#include "engine/ui/rect_transform.h"

namespace gvg {

void HangFrom(engine::SceneObject& menu, const glm::vec3& point) {
  constexpr float kBuildingBar = 230;
  const auto* const camera = engine::Camera::Main();
  if (!camera) return;
  const glm::vec3 place = camera->WorldToScreen(point);
  const glm::vec2 size = engine::RectTransform::Of(menu).Size();
  const float side = size.x / 2;
  menu.Transform().SetPosition(
      {std::clamp(place.x, side, engine::ScreenRect().width - side), std::max(place.y, kBuildingBar + size.y), 0});
}

}  // namespace gvg
