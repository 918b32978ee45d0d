#include "ui/tweens/tween_animation_by_preset.h"

namespace ui {

void TweenAnimationByPreset::Created() {
  engine::Component* const part = target->Find(&Object());
  if (!preset.Get() || !part) return;
  tween = AddTweenByPreset(&Object(), part, preset);
  if (playAutomatically) Play().Forget();
}

}  // namespace ui
