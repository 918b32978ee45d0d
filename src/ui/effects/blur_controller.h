// Fades the blur of the 3D scene behind a result screen in and out. It stands beside the camera.

#pragma once

#include "engine/scene/component.h"

namespace ui {

class MobilePostProcessingController : public engine::Component {
 public:
  void PlayBlurAmountOn() { Fade(0, blurAmountValue); }
  void PlayBlurAmountOff() { Fade(blurAmountValue, 0); }

 private:
  void Fade(float from, float to);

  engine::Setting<float> blurAmountDuration{this, "blurAmountDuration", 0.5f};  // seconds
  engine::Setting<float> blurAmountValue{this, "blurAmountValue", 0.5f};
  rx::SerialDisposable fading;
};

}  // namespace ui
