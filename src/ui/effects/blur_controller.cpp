/*
 * Fades a blur on a sibling object in and out, so that the fade-out can outlast this component's
 * active time.
 */
#include "ui/effects/blur_controller.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/background_blur.h"

namespace ui {

void MobilePostProcessingController::PlayBlurAmountOn() {
  if (!blur) {
    engine::SceneObject& place = engine::SceneObject::Make("blur", Object().Parent());
    // Takes this object's index, which puts the blur directly behind it.
    place.SetSiblingIndex(Object().SiblingIndex());
    blur = place.Add<engine::BackgroundBlur>();
  }
  Fade(0, blurAmountValue);
}

void MobilePostProcessingController::PlayBlurAmountOff() {
  if (!blur) return;
  Fade(blurAmountValue, 0, [faded = blur] { faded->Object().Destroy(); });
  // The next activation then makes a new blur, while the hook above still holds the old one to
  // destroy it.
  blur = {};
  fading = {};  // the fade continues even if the object becomes active again
}

void MobilePostProcessingController::Fade(float from, float to, engine::Tween::Hook end) {
  // Two tweens must not write the same amount.
  if (fading) fading.Kill();
  fading =
      engine::Tween::FromTo(from, to, blurAmountDuration.Get(), [blur = blur](float amount) { blur->amount = amount; })
          .SetTarget(blur)
          .OnComplete(std::move(end))
          .Play();
}

}  // namespace ui
