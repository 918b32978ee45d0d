// Blurs what lies behind its object while that is active: behind results and celebrations. The theme has it as the
// style "blursBackground".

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
  engine::Weak<engine::BackgroundBlur> blur;  // on an object of its own, which fades out when this one is gone
  engine::Tween fading;
};

}  // namespace ui
