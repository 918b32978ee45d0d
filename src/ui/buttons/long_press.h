// Reports when a control is held. The release is no click then; where nobody listens, a press may take as long as it
// likes.

#pragma once

#include <optional>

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

  // True once it has been held long enough, false when that press ends or leaves the control.
  rx::Observable<bool> Observe() const { return changed; }
  bool IsObserved() const { return IsActiveAndEnabled() && changed.HasObservers(); }
  // How much of the time has passed, from 0 to 1; 0 while nobody presses.
  float Progress() const;

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent&) override { Release(); }

  engine::Setting<float> seconds{this, "seconds", 0.3f};

 private:
  void Disabled() override { Release(); }
  void Hold();
  void Release();

  rx::Subject<bool> changed;
  rx::SerialDisposable timer;
  std::optional<double> pressedAt;
  bool isHeld = false;
  bool isTaken = false;  // this press is no click any more
};

// As LongPress::Observe, without the holds of a control that can't be used.
rx::Observable<bool> OnLongPressAsObservable(engine::Component& control);

}  // namespace ui
