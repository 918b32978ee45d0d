// For contents that scroll, besides the handlers of pointer_events.h: several may lie in each other, with buttons in
// them.

#pragma once

#include <glm/vec2.hpp>

namespace engine {

struct PointerEvent;

struct ScrollHandler {
  virtual ~ScrollHandler() = default;
  // Hears of a pointer that comes down on it or on anything below it, before that is pressed. If it sets
  // eligibleForClick to false, nothing is.
  virtual void OnTouch(PointerEvent& event) = 0;
  // What can't be moved in a direction leaves drags and the wheel to the next one above that can.
  virtual bool CanScroll(glm::vec2 way) const = 0;
};

}  // namespace engine
