// Converts the pointer events of a control to streams.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace engine {
class Selectable;
}

namespace ui {

// Emits every pointer event of its object.
class PointerHandler : public engine::Component,
                       public engine::PointerEnterHandler,
                       public engine::PointerExitHandler,
                       public engine::PointerDownHandler,
                       public engine::PointerUpHandler {
 public:
  rx::Observable<rx::Unit> ObserveEnter() const { return onEnter.Observe(); }
  rx::Observable<rx::Unit> ObserveExit() const { return onExit.Observe(); }
  rx::Observable<rx::Unit> ObserveDown() const { return onDown.Observe(); }
  rx::Observable<rx::Unit> ObserveUp() const { return onUp.Observe(); }

  void OnPointerEnter(engine::PointerEvent&) override { onEnter.OnNext({}); }
  void OnPointerExit(engine::PointerEvent&) override { onExit.OnNext({}); }
  void OnPointerDown(engine::PointerEvent&) override { onDown.OnNext({}); }
  void OnPointerUp(engine::PointerEvent&) override { onUp.OnNext({}); }

 private:
  rx::Subject<rx::Unit> onEnter, onExit, onDown, onUp;
};

// Emits events only while the control can be used, and drops the others. The control is the component itself or the
// button on the same object. Without a control all events are emitted; without a component there are none.
class UIBehaviourAdapter {
 public:
  explicit UIBehaviourAdapter(engine::Component* behaviour);

  rx::Observable<rx::Unit> ObservePointerEnter() const { return Observe(&PointerHandler::ObserveEnter); }
  rx::Observable<rx::Unit> ObservePointerExit() const { return Observe(&PointerHandler::ObserveExit); }
  rx::Observable<rx::Unit> ObservePointerDown() const { return Observe(&PointerHandler::ObserveDown); }
  rx::Observable<rx::Unit> ObservePointerUp() const { return Observe(&PointerHandler::ObserveUp); }

 private:
  rx::Observable<rx::Unit> Observe(rx::Observable<rx::Unit> (PointerHandler::*kind)() const) const;

  engine::Weak<PointerHandler> handler;
  engine::Weak<engine::Selectable> control;
  bool hasControl = false;
};

}  // namespace ui
