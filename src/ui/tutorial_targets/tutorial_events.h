// The targets of tutorials: controls at which they point. While a tutorial covers the screen, its trigger is above the
// target and forwards the player's input to the target's handler.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/weak.h"

namespace engine {
class Button;
struct PointerEvent;
class RectTransform;
}  // namespace engine

namespace ui {

class TouchObserver;
enum class TouchEventType;

// The base class ignores all input.
class TutorialEventHandler {
 public:
  virtual ~TutorialEventHandler() = default;
  virtual void OnPointerClick(engine::PointerEvent&) {}
  virtual void OnPointerDown(engine::PointerEvent&) {}
  virtual void OnPointerUp(engine::PointerEvent&) {}
  virtual void OnPointerEnter(engine::PointerEvent&) {}
  virtual void OnPointerExit(engine::PointerEvent&) {}
  virtual void OnDrag(engine::PointerEvent&) {}
};

class ITutorialEvent : public TutorialEventHandler {
 public:
  // Null after the control was destroyed.
  engine::RectTransform* Rectangle() const;
  // Emits each time the player uses the control through a tutorial.
  virtual rx::Observable<rx::Unit> ObserveInvoke() const = 0;
  // Tells whether the player could currently use the control.
  virtual bool IsUsable() const;

 protected:
  explicit ITutorialEvent(engine::RectTransform& rectangle);

 private:
  engine::Weak<engine::RectTransform> rectangle;
};

// A button. With `isIgnoreClick`, a click continues the tutorial without clicking the button.
class TutorialClick final : public ITutorialEvent {
 public:
  TutorialClick(engine::RectTransform& rectangle, engine::Button& button, bool isIgnoreClick = false);

  rx::Observable<rx::Unit> ObserveInvoke() const override { return invoker; }
  bool IsUsable() const override;
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerEnter(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;

 private:
  engine::Weak<engine::Button> button;
  bool isIgnoreClick;
  rx::Subject<rx::Unit> invoker;
};

// An object that is only highlighted and never invoked.
class TutorialPoint final : public ITutorialEvent {
 public:
  explicit TutorialPoint(engine::RectTransform& rectangle) : ITutorialEvent(rectangle) {}
  rx::Observable<rx::Unit> ObserveInvoke() const override { return {}; }
  bool IsUsable() const override { return false; }
};

// Invoked by a touch of the given type.
class TutorialTouchObserver final : public ITutorialEvent {
 public:
  TutorialTouchObserver(engine::RectTransform& rectangle, TouchObserver& touchObserver, TouchEventType touchEventType);

  rx::Observable<rx::Unit> ObserveInvoke() const override;
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;

 private:
  engine::Weak<TouchObserver> touchObserver;
  TouchEventType touchEventType;
};

}  // namespace ui
