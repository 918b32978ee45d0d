/*
 * Turns pointer callbacks into TouchEvents. A touch lasts from OnPointerDown to End, and
 * isTouchDown blocks another pointer's down meanwhile.
 */
#include "ui/touch/touch_observer.h"

#include <glm/geometric.hpp>

#include "engine/loop/frame_loop.h"

namespace ui {

void TouchObserver::OnPointerDown(engine::PointerEvent& event) {
  if (isTouchDown) return;
  isTouchDown = true;
  events.OnNext({TouchEventType::Down, event.position, std::exchange(previousPos, event.position)});
}

// The touch ends with the click or exit event that follows.
void TouchObserver::OnPointerUp(engine::PointerEvent& event) {
  events.OnNext({TouchEventType::Up, event.position, previousPos});
  const double moved = glm::distance(event.position, previousPos);
  // With the default of 10 and a frame of 0.02 seconds, the pointer must have moved at least 0.2
  // units since the last Down or Drag. The test against 0 keeps a still pointer from counting when
  // the delta is 0.
  if (moved > 0 && moved >= flickDetectDelta.Get() * engine::FrameLoop::Current().Time().delta)
    events.OnNext({TouchEventType::Flick, event.position, previousPos});
}

void TouchObserver::OnDrag(engine::PointerEvent& event) {
  if (isTouchDown) events.OnNext({TouchEventType::Drag, event.position, std::exchange(previousPos, event.position)});
}

void TouchObserver::End(TouchEventType type, const engine::PointerEvent& event) {
  if (!isTouchDown) return;
  isTouchDown = false;
  events.OnNext({type, event.position, std::exchange(previousPos, glm::vec2(0))});
}

}  // namespace ui
