// Makes a tween from settings: placed in a layout, or added to an object that a preset is applied to.

#pragma once

#include "engine/scene/component.h"
#include "ui/tweens/i_tween.h"
#include "ui/tweens/tween_animation_settings.h"

namespace ui {

class TweenAnimation : public engine::Component {
 public:
  const TweenAnimationSettings& Settings() const { return settings; }
  // The next tween is made from these.
  void SetSettings(TweenAnimationSettings value);

  // Made when it is first asked for; none if there is nothing to change in that way.
  const engine::Tween& Tween();

 protected:
  void Created() override;  // plays by itself if the layout says so

 private:
  engine::Setting<TweenAnimationSettings> settings{this, "settings"};
  engine::Tween tween;
};

// The animation as a tween of screens. Playing it starts it anew each time and takes away its completion callback.
// Without an animation or a tween: the fake one.
ITweenPtr AdaptTween(TweenAnimation* animation);

// Applies a preset: adds an animation to the owner. Without a target it changes what shows the owner. Each call adds
// another one, and they stay. The fake tween if there is nothing to apply or to change.
ITweenPtr AddTweenByPreset(engine::SceneObject* owner, engine::Component* target, const TweenPreset& preset);

}  // namespace ui
