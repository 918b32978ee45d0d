// The base class of components that play a layout's tweens at certain events.

#pragma once

#include "engine/scene/component.h"
#include "ui/tweens/serializable_tween_builder.h"

namespace ui {

class TweenInvokerBase : public engine::Component {
 public:
  ~TweenInvokerBase() override;

 protected:
  // The target of builders that name none.
  engine::Setting<TweenTarget> target{this, "target"};

  // Returns a tween that is built at its first use. Presets without a target use the invoker's, or else `instead`.
  ITweenPtr BuildTweenDelayed(const SerializableTweenBuilder& builder, engine::Component* instead);

  // Calls `run` once the component was created, or at once if it already is. It continues without a reference to the
  // task.
  engine::Task<> WhenAwake(std::function<engine::Task<>()> run) const;
  void SetAwake() { awake.SetResult(); }

 private:
  engine::TaskSource<> awake;
};

}  // namespace ui
