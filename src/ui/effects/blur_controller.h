// Blurs the background while its object is active, such as behind results. The theme's style "blursBackground" contains
// it.

#pragma once

#include "engine/scene/component.h"
#include "engine/tween/tween.h"

namespace engine {
class BackgroundBlur;
}

namespace ui {

class MobilePostProcessingController : public engine::Component {
 public:
  void PlayBlurAmountOn();
  void PlayBlurAmountOff();

 private:
  void Enabled() override { PlayBlurAmountOn(); }
  void Disabled() override { PlayBlurAmountOff(); }
  void Fade(float from, float to, engine::Tween::Hook end = {});

  engine::Setting<float> blurAmountDuration{this, "blurAmountDuration", 0.5f};  // seconds
  engine::Setting<float> blurAmountValue{this, "blurAmountValue", 0.5f};
  engine::Weak<engine::BackgroundBlur> blur;  // on a separate object, which fades out after this one is inactive
  engine::Tween fading;
};

}  // namespace ui
