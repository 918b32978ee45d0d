#include "features/gvg/field/hud/build_menu.h"

#include "features/gvg/field/hud/menu_place.h"

namespace gvg {

void BuildMenu::Show(const glm::vec3& point, const std::optional<std::string>& refusal) {
  place = point;
  build->SetInteractable(!refusal);
  refusalText->SetText(refusal.value_or(""));
  Object().SetActive(true);
}

void BuildMenu::LateUpdate() { HangFrom(Object(), place); }

}  // namespace gvg
