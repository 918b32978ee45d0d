// Selects a number with a slider and buttons for single steps and the maximum. Percentages and volumes are whole
// numbers up to 100:
//
//   "volume": { "slider": { "max": 100, "wholeNumbers": true, "value": 80 }, "maxButton": null }

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class CanvasGroup;
class Slider;
class Text;
}  // namespace engine

namespace ui {

struct SliderValueEvent {
  float current = 0, min = 0, max = 0;
};

class SliderWithButton : public engine::Component {
 public:
  SliderWithButton();
  ~SliderWithButton() override;

  float Value() const;
  void SetValue(float value);  // limited to the range
  void SetLimit(float min, float max);
  void Increase() { Move(1); }
  void Decrease() { Move(-1); }
  // Emits the value with its limits at once, then whenever one of them changes.
  rx::Observable<SliderValueEvent> ObserveValue() const;

 protected:
  void Created() override;

 private:
  void Move(int steps);
  void RepeatWhileHeld(engine::Button& button, int steps);
  void Show(const SliderValueEvent& value) const;

  engine::Ref<engine::Slider> slider{this, "slider"};
  engine::Ref<engine::Text> currentValue{this, "currentValue", engine::Optional};
  engine::Ref<engine::Button> buttonToDecrease{this, "buttonToDecrease", engine::Optional};
  engine::Ref<engine::Button> buttonToIncrease{this, "buttonToIncrease", engine::Optional};
  engine::Ref<engine::Button> maxButton{this, "maxButton", engine::Optional};
  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup", engine::OnSelf};  // disabled without a choice
  // Seconds between the steps while a button is held.
  engine::Setting<float> repeatInterval{this, "repeatInterval", 0.08f};
  engine::Setting<bool> disablesAtLimits{this, "disablesAtLimits"};  // disables a button at its limit
  rx::Subject<rx::Unit> onChangeLimit;
};

}  // namespace ui
