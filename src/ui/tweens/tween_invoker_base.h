// What the components have in common that play the tweens of a layout at the right moments.

#pragma once

#include "engine/scene/component.h"
#include "ui/tweens/serializable_tween_builder.h"

namespace ui {

class TweenInvokerBase : public engine::Component {
 public:
  ~TweenInvokerBase() override;

 protected:
  // Changed when a builder names no target of its own.
  engine::Setting<TweenTarget> target{this, "target"};

  // Built when it is first used. Presets without a target get that of the invoker, else `instead`.
  ITweenPtr BuildTweenDelayed(const SerializableTweenBuilder& builder, engine::Component* instead);

  // Runs it once the component has been created, at once if it has. It goes on if nobody keeps the task.
  engine::Task<> WhenAwake(std::function<engine::Task<>()> run) const;
  void SetAwake() { awake.SetResult(); }

 private:
  engine::TaskSource<> awake;
};

}  // namespace ui
