// Additional handlers for scrollable content, which may contain buttons and other scrollable content.

#pragma once

#include <glm/vec2.hpp>

namespace engine {

struct PointerEvent;

struct ScrollHandler {
  virtual ~ScrollHandler() = default;
  // Called for a touch on the object or anything below, before it is pressed. Setting eligibleForClick to false
  // suppresses the press.
  virtual void OnTouch(PointerEvent& event) = 0;
  // If it returns false for a direction, drags and the wheel go to the next parent that can scroll.
  virtual bool CanScroll(glm::vec2 way) const = 0;
};

}  // namespace engine
