#include "features/home/field/input/field_joystick.h"

#include <glm/geometric.hpp>

#include "engine/scene/scene_object.h"

namespace home {

void FieldJoystick::OnPointerDown(engine::PointerEvent& event) {
  OnDrag(event);
  Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(1);
}

void FieldJoystick::OnDrag(engine::PointerEvent& event) {
  const glm::vec2 offset = Rectangle().FromScreen(event.position) - Rectangle().Rect().Center();
  const glm::vec2 stick = offset / (Rectangle().Size().x / 2);
  const float length = glm::length(stick);
  Point(length <= deadZone ? glm::vec2(0) : stick / std::max(length, 1.f));
}

void FieldJoystick::Release() {
  Point({});
  Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(0.5f);
}

void FieldJoystick::Point(glm::vec2 value) {
  direction = value;
  handle->SetAnchoredPosition(value * (Rectangle().Size() - handle->Size()) / 2.f);
}

}  // namespace home
