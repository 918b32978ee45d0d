#include "ui/buttons/styled_buttons.h"

#include <glm/geometric.hpp>

#include "engine/ui/rect_transform.h"

namespace ui {

bool CircleButton::AcceptsHit(glm::vec2 screenPoint) const {
  return glm::length(Rectangle().FromScreen(screenPoint)) < radius.Get();
}

void SwitchSpriteButton::Switch(bool value) {
  isOn = value;
  image->SetSprite(isOn ? onSprite.Get() : offSprite.Get());
}

rx::Observable<bool> SwitchSpriteButton::ObserveSwitch() const {
  return ObserveClick().Select([this](auto) { return !isOn; });
}

}  // namespace ui
