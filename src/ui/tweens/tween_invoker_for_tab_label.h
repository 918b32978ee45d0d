// The animations of a tab's label when it is selected and deselected.

#pragma once

#include "ui/tweens/tween_invoker_base.h"

namespace ui {

class TweenInvokerForTabLabel : public TweenInvokerBase {
 public:
  // These wait until the object has been active, and continue without a reference to the task. The opposite animation
  // is stopped at its current state.
  engine::Task<> PlayAnimationForSelect();
  engine::Task<> PlayAnimationForDeselect();

  engine::Setting<SerializableTweenBuilder> animationForSelect{this, "animationForSelect"};
  engine::Setting<SerializableTweenBuilder> animationForDeselect{this, "animationForDeselect"};

 protected:
  void Created() override;

 private:
  bool AreInstant() const { return select->Duration() <= 0 && deselect->Duration() <= 0; }

  ITweenPtr select = FakeTween::Instance(), deselect = FakeTween::Instance();
};

}  // namespace ui
