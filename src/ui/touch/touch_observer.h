// Emits the events of one touch at a time on its object.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace ui {

// A touch opens with Down and closes with Click or Cancel; Up and Flick do not close it.
enum class TouchEventType { None = 0, Down, Up, Drag, Click, Flick, Cancel };

struct TouchEvent {
  TouchEventType type = TouchEventType::None;
  // For Drag, Up and Flick, prevPosition is the position of the last Down or Drag.
  glm::vec2 position{0}, prevPosition{0};  // screen positions
};

class TouchObserver : public engine::Component,
                      public engine::PointerDownHandler,
                      public engine::PointerUpHandler,
                      public engine::PointerClickHandler,
                      public engine::PointerExitHandler,
                      public engine::DragHandler {
 public:
  rx::Observable<TouchEvent> AsObservable() const { return events; }

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override { End(TouchEventType::Click, event); }
  void OnPointerExit(engine::PointerEvent& event) override { End(TouchEventType::Cancel, event); }

 private:
  // Sends no Cancel. Without the reset, a touch cut off here would make OnPointerDown ignore the
  // next one.
  void Disabled() override { isTouchDown = false; }
  void End(TouchEventType type, const engine::PointerEvent& event);

  engine::Setting<float> flickDetectDelta{this, "flickDetectDelta", 10};  // in units a second
  rx::Subject<TouchEvent> events;
  // Set by Down and Drag and zeroed by End, but not changed by Up, which measures a flick from it.
  glm::vec2 previousPos{0};
  bool isTouchDown = false;
};

}  // namespace ui
