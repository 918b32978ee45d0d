// Shows a change of combat power over its own rectangle.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/widget.h"

namespace common {

class ChangePowerView : public engine::Widget {
 public:
  void Show(uint32_t previous, uint32_t current);  // equal values show nothing
  // Completes, without a value, when the first popup is removed.
  rx::Observable<rx::Unit> ObserveExit() const { return onExit; }
  void Dispose() { popups.Clear(); }  // removes those that are still shown

 private:
  engine::Task<> ShowPopup(uint32_t previous, uint32_t current);

  engine::Setting<float> exitStandbyExtensionSeconds{this, "exitStandbyExtensionSeconds", 0.8f};
  rx::Subject<rx::Unit> onExit;
  rx::CompositeDisposable popups;
};

}  // namespace common
