// Reports when a control is held. The release of a long press is no click.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace ui {

class LongPress : public engine::Component,
                  public engine::PointerDownHandler,
                  public engine::PointerUpHandler,
                  public engine::PointerExitHandler {
 public:
  // The one on the control's object. It also works while the control is not interactable.
  static LongPress& Of(engine::Component& control);

  // True once it has been held long enough, false when that press ends.
  rx::Observable<bool> Observe() const { return changed; }

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent&) override { timer = rx::Disposable(); }

  engine::Setting<float> seconds{this, "seconds", 0.3f};

 private:
  void Disabled() override { Release(); }
  void Release();

  rx::Subject<bool> changed;
  rx::SerialDisposable timer;
  bool isHeld = false;
};

// As LongPress::Observe, without the holds of a control that can't be used.
rx::Observable<bool> OnLongPressAsObservable(engine::Component& control);

}  // namespace ui
