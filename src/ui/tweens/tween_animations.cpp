#include "ui/tweens/tween_animations.h"

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "ui/tweens/tween_animation.h"

namespace ui {

void TweenAnimations::Play() {
  Object().SetActive(true);
  for (TweenAnimation* const animation : Object().GetAllInChildren<TweenAnimation>()) {
    if (engine::Tween tween = animation->Tween()) tween.Restart();
  }
}

void TweenAnimations::Stop() { Object().SetActive(false); }

void TweenAnimations::Update() {
  for (TweenAnimation* const animation : Object().GetAllInChildren<TweenAnimation>()) {
    const engine::Tween tween = animation->Tween();
    if (tween && tween.IsPlaying()) return;
  }
  Stop();
}

}  // namespace ui
