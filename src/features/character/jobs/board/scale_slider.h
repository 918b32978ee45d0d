// The zoom control of the skill board. The slider runs from the largest zoom to the smallest.

#pragma once

#include "engine/rx/property.h"
#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"

namespace character {

class ScaleSlider : public engine::Component {
 public:
  void Setup(float saved);  // 0 selects the default
  rx::Observable<float> ObserveScale() const { return scale; }

 private:
  void Created() override;
  void Apply(float value);

  engine::Ref<engine::Slider> slider{this, "slider"};
  engine::Ref<engine::Button> subButton{this, "subButton"}, addButton{this, "addButton"};
  engine::Setting<float> buttonScaleValue{this, "buttonScaleValue", 0.2f};
  engine::Setting<float> scaleMin{this, "scaleMin", 0.6f}, scaleMax{this, "scaleMax", 1.8f};
  engine::Setting<float> scaleDefault{this, "scaleDefault", 1};
  rx::ReactiveProperty<float> scale;
  bool isApplying = false;
};

}  // namespace character
