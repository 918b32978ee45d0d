// The opening and closing animations of windows, dialogs, messages and menus. Without animations in the layout, they
// open and close at once.

#pragma once

#include "engine/values/time_span.h"
#include "ui/adapters/window_animation.h"
#include "ui/tweens/tween_invoker_base.h"

namespace ui {

class TweenInvokerForWindow : public TweenInvokerBase, public IWindowAnimation {
 public:
  // These wait until the object has been active, and continue without a reference to the task.
  engine::Task<> PlayAnimationForEnter() override { return Play(enter); }
  engine::Task<> PlayAnimationForExit() override { return Play(exit); }
  engine::Task<> SkipForEnter() { return Skip(enter); }  // applies the end state without playing
  engine::Task<> SkipForExit() { return Skip(exit); }

  void RewindForEnter() { enter->Rewind(); }
  void RewindForExit() { exit->Rewind(); }
  void ClearAnimations() override;

  engine::TimeSpan DurationForEnter() const { return engine::TimeSpan::FromSeconds(enter->Duration()); }
  engine::TimeSpan DurationForExit() const { return engine::TimeSpan::FromSeconds(exit->Duration()); }

  engine::Setting<SerializableTweenBuilder> animationForEnter{this, "animationForEnter"};
  engine::Setting<SerializableTweenBuilder> animationForExit{this, "animationForExit"};

 protected:
  void Created() override;

 private:
  engine::Task<> Play(const ITweenPtr& tween) const;
  engine::Task<> Skip(const ITweenPtr& tween) const;

  ITweenPtr enter = FakeTween::Instance(), exit = FakeTween::Instance();
};

}  // namespace ui
