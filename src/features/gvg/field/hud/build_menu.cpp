#include "features/gvg/field/hud/build_menu.h"

#include "features/gvg/field/hud/menu_place.h"

namespace gvg {

void BuildMenu::Show(const glm::vec3& point, bool canBuild) {
  place = point;
  build->SetInteractable(canBuild);
  Object().SetActive(true);
}

void BuildMenu::LateUpdate() { HangFrom(Object(), place); }

}  // namespace gvg
