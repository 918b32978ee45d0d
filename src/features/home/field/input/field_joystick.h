// The on-screen joystick.

#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/rect_transform.h"

namespace home {

class FieldJoystick : public engine::Widget,
                      public engine::PointerDownHandler,
                      public engine::PointerUpHandler,
                      public engine::DragHandler {
 public:
  // Returns the direction on the ground plane, with a length of at most 1.
  glm::vec3 GetInput() const { return {direction.x, 0, direction.y}; }

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent&) override { Release(); }

 private:
  void Enabled() override { Release(); }
  void Disabled() override { direction = {}; }
  void Release();
  void Point(glm::vec2 value);

  engine::Ref<engine::RectTransform> handle{this, "handle"};
  engine::Setting<float> deadZone{this, "deadZone", 0};
  glm::vec2 direction{0};
};

}  // namespace home
