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
  const float lowest = kBuildingBar + engine::RectTransform::Of(menu).Size().y;
  menu.Transform().SetPosition({place.x, std::max(place.y, lowest), 0});
}

}  // namespace gvg
