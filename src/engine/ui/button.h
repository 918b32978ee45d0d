// Can be clicked.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/selectable.h"

namespace engine {

class Button : public Selectable, public PointerClickHandler {
 public:
  Button();

  rx::Observable<rx::Unit> ObserveClick() const { return clicked.Observe(); }
  // Clicks it whatever its state is: for code. The player's clicks count while it is usable.
  void Click() { clicked.OnNext({}); }
  void OnPointerClick(PointerEvent& event) override;

 private:
  rx::Subject<rx::Unit> clicked;
};

}  // namespace engine
