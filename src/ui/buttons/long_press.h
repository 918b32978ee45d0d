// Detects long presses on a control. Releasing it after a long press isn't a click. If nobody observes long presses, a
// press of any duration is a click.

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
  // Returns the component on the control's object, adding it if necessary. It also works while the control isn't
  // interactable.
  static LongPress& Of(engine::Component& control);

  // Emits true once the control was pressed long enough, and false when that press ends or leaves the control.
  rx::Observable<bool> Observe() const { return changed; }
  bool IsObserved() const { return IsActiveAndEnabled() && changed.HasObservers(); }
  // The elapsed part of the required time, 0 to 1; 0 without a press.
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
  bool isTaken = false;  // the current press is no longer a click
};

// Like LongPress::Observe, but ignores controls that can't be used.
rx::Observable<bool> OnLongPressAsObservable(engine::Component& control);

}  // namespace ui
