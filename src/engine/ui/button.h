// A button that emits clicks.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/selectable.h"

namespace engine {

class Button : public Selectable, public PointerClickHandler {
 public:
  Button();

  rx::Observable<rx::Unit> ObserveClick() const { return clicked.Observe(); }
  // Emits just before ObserveClick, for what goes with every click, such as sounds and locks. HasEffect ignores it.
  rx::Observable<rx::Unit> ObserveBeforeClick() const { return beforeClick.Observe(); }
  // Returns whether anything observes its clicks.
  bool HasEffect() const { return clicked.HasObservers(); }
  // Emits a click from code, even if the button is disabled. A player's clicks only count while it is usable.
  void Click();
  void OnPointerClick(PointerEvent& event) override;

 private:
  rx::Subject<rx::Unit> clicked, beforeClick;
};

}  // namespace engine
