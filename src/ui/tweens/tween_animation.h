// A component that creates a tween from its settings. It is defined in a layout, or added to an object by a preset.

#pragma once

#include "engine/scene/component.h"
#include "ui/tweens/i_tween.h"
#include "ui/tweens/tween_animation_settings.h"

namespace ui {

class TweenAnimation : public engine::Component {
 public:
  const TweenAnimationSettings& Settings() const { return settings; }
  // Applies to the next tween.
  void SetSettings(TweenAnimationSettings value);

  // Created on demand. Empty if the target has nothing that these settings can change.
  const engine::Tween& Tween();

 protected:
  void Enabled() override;  // plays whenever its object appears, if the layout says so

 private:
  engine::Setting<TweenAnimationSettings> settings{this, "settings"};
  engine::Tween tween;
};

// Wraps an animation for screens. Each time it plays, the animation restarts and its completion callback is removed.
// Returns a FakeTween without an animation or tween.
ITweenPtr AdaptTween(TweenAnimation* animation);

// Applies a preset by adding an animation to the owner; each call adds another one. Without a target, it changes the
// owner's visible component. Returns a FakeTween if there is nothing to apply or change.
ITweenPtr AddTweenByPreset(engine::SceneObject* owner, engine::Component* target, const TweenPreset& preset);

}  // namespace ui
