// Picks a number: by a slider, in steps, or the highest at once. Percentages and volumes are whole numbers up to 100:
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
  void SetValue(float value);  // kept between the limits
  void SetLimit(float min, float max);
  void Increase() { Move(1); }
  void Decrease() { Move(-1); }
  // The value and its limits now, and whenever one of them changes.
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
  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup", engine::OnSelf,
                                               engine::Optional};        // is dim while there is nothing to pick
  engine::Setting<float> repeatInterval{this, "repeatInterval", 0.08f};  // seconds between the steps of a held button
  engine::Setting<bool> disablesAtLimits{this, "disablesAtLimits"};      // the button that can go no further
  rx::Subject<rx::Unit> onChangeLimit;
};

}  // namespace ui
