// A button that emits clicks.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/selectable.h"

namespace engine {

class Button : public Selectable, public PointerClickHandler {
 public:
  Button();

  rx::Observable<rx::Unit> ObserveClick() const { return clicked.Observe(); }
  // Emits a click from code, even if the button is disabled. A player's clicks only count while it is usable.
  void Click() { clicked.OnNext({}); }
  void OnPointerClick(PointerEvent& event) override;

 private:
  rx::Subject<rx::Unit> clicked;
};

}  // namespace engine
