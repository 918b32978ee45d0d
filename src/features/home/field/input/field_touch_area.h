// Lies behind the menus and passes touches on to the 3D scene: to the nearest collider with a ui::TouchObserver on or
// above its object.

#pragma once

#include "engine/ui/pointer_events.h"
#include "engine/ui/widget.h"
#include "ui/touch/touch_observer.h"

namespace home {

class FieldTouchArea : public engine::Widget, public engine::PointerDownHandler, public engine::PointerClickHandler {
 public:
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override;

 private:
  engine::Weak<ui::TouchObserver> pressed;
};

// The taps among an observer's events.
rx::Observable<rx::Unit> ObserveTaps(const ui::TouchObserver& observer);

}  // namespace home
