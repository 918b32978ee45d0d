#include "features/character/jobs/board/scale_slider.h"

#include <algorithm>

namespace character {

void ScaleSlider::Created() {
  subscriptions << slider->ObserveValue().Skip(1).Subscribe([this](float share) {
    if (!isApplying) Apply(scaleMax - (scaleMax - scaleMin) * share);
  });
  subscriptions << subButton->ObserveClick().Subscribe([this](auto) { Apply(scale.Value() - buttonScaleValue); });
  subscriptions << addButton->ObserveClick().Subscribe([this](auto) { Apply(scale.Value() + buttonScaleValue); });
}

void ScaleSlider::Setup(float saved) { Apply(saved > 0 ? saved : static_cast<float>(scaleDefault)); }

void ScaleSlider::Apply(float value) {
  scale = std::clamp<float>(value, scaleMin, scaleMax);
  isApplying = true;
  slider->SetValue((scaleMax - scale.Value()) / (scaleMax - scaleMin));
  isApplying = false;
}

}  // namespace character
