#include "features/gvg/field/hud/build_menu.h"

#include "engine/camera/camera.h"

namespace gvg {

void BuildMenu::Show(const glm::vec3& point, bool canBuild) {
  place = point;
  build->SetInteractable(canBuild);
  Object().SetActive(true);
}

void BuildMenu::LateUpdate() {
  const auto* const camera = engine::Camera::Main();
  if (!camera) return;
  const glm::vec3 point = camera->WorldToScreen(place);
  Object().Transform().SetPosition({point.x, point.y, 0});
}

}  // namespace gvg
