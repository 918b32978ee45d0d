// Describes an item that the player lacks, and so where to find it, when they touch its greyed-out icon. It is on the
// object of the icon's button.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace items {

class MissingItem : public engine::Component, public engine::PointerDownHandler, public engine::PointerClickHandler {
 public:
  void SetItem(uint32_t masterId) { id = masterId; }
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override;

 private:
  uint32_t id = 0;
  bool isPressed = false;  // while the icon was greyed out: the click itself may do that, too
};

}  // namespace items
