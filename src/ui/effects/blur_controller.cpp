#include "ui/effects/blur_controller.h"

#include "engine/graphics/lighting.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"

namespace ui {

void MobilePostProcessingController::Fade(float from, float to) {
  const auto blur =
      [effects = engine::Weak<engine::CameraEffects>(&Object().GetOrAdd<engine::CameraEffects>())](float amount) {
        if (effects) effects->blurAmount = amount;
      };
  fading = engine::Tween::FromTo(from, to, blurAmountDuration.Get(), blur).Play().Owned();
}

}  // namespace ui
