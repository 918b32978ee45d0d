// Passes touches behind the menus on to the 3D scene: to the nearest collider that has a ui::TouchObserver on its
// object or a parent.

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

// Emits only the taps of an observer.
rx::Observable<rx::Unit> ObserveTaps(const ui::TouchObserver& observer);

}  // namespace home
