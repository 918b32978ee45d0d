// A bar that fills at a fixed speed, with optional labels for its percentage and its value.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace common {

class ProgressBar : public engine::Component {
 public:
  // The fraction that means the maximum level: the bar is full and reads "Max".
  static constexpr float kAtMax = -1;

  void Setup(int value, int min, int max);
  void ShowMax();
  float SliderValue() const { return sliderValue; }
  void SetSliderValue(float fraction);
  void SetSpeed(float barsPerSecond) { speed = barsPerSecond; }
  void SetActiveEffect(bool isActive);

  // Fills the bar; done at once unless `from` is below `to`. A bar that ends full plays its effect.
  engine::Task<> Move(float from, float to);
  engine::Task<> Move(int from, int to, int min, int max);

 private:
  void SetRange(int min, int max);
  void ShowCurrentValue(int value);

  engine::Ref<engine::Slider> slider{this, "slider"};
  engine::Ref<engine::SceneObject> effectRoot{this, "effectRoot", engine::Optional};
  engine::Ref<engine::Text> percentageLabel{this, "percentageLabel", engine::Optional};
  engine::Ref<engine::Text> percentMarkLabel{this, "percentMarkLabel", engine::Optional};
  engine::Ref<engine::Text> currentValueLabel{this, "currentValueLabel", engine::Optional};
  engine::Ref<engine::SceneObject> valueSeparator{this, "valueSeparator", engine::Optional};
  engine::Ref<engine::Text> maxValueLabel{this, "maxValueLabel", engine::Optional};
  engine::Setting<float> speed{this, "speed", 1};

  float sliderValue = 0;
  int minValue = 0, maxValue = 0;
};

}  // namespace common
