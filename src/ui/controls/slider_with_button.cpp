#include "ui/controls/slider_with_button.h"

#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "ui/buttons/long_press.h"

namespace ui {
namespace {

// The number of steps for a slider without whole numbers.
constexpr int kStepsToTheEnd = 100;
constexpr float kDimmed = 0.8f;  // disabled controls are half transparent themselves
// The delay before a held button repeats its step, as on a keyboard.
constexpr double kSecondsToRepeat = 0.3;

}  // namespace

SliderWithButton::SliderWithButton() = default;
SliderWithButton::~SliderWithButton() = default;

void SliderWithButton::Created() {
  const auto onClick = [this](const engine::Ref<engine::Button>& button, std::function<void()> act) {
    if (button) subscriptions << button->ObserveClick().Subscribe([act = std::move(act)](auto) { act(); });
  };
  onClick(buttonToDecrease, [this] { Decrease(); });
  onClick(buttonToIncrease, [this] { Increase(); });
  onClick(maxButton, [this] { SetValue(slider->Max()); });
  if (buttonToDecrease) RepeatWhileHeld(*buttonToDecrease, -1);
  if (buttonToIncrease) RepeatWhileHeld(*buttonToIncrease, 1);
  subscriptions << ObserveValue().Subscribe([this](const SliderValueEvent& value) { Show(value); });
}

void SliderWithButton::RepeatWhileHeld(engine::Button& button, int steps) {
  LongPress::Of(button).seconds = 0.5f;  // a slow press is a single step
  const auto ticks = [this](bool isHeld) {
    if (!isHeld) return rx::Observable<uint64_t>();
    return rx::Timer(kSecondsToRepeat, repeatInterval.Get(), engine::Clock::Unscaled).StartWith(0);
  };
  subscriptions << OnLongPressAsObservable(button).SelectLatest(ticks).Subscribe([this, steps](auto) { Move(steps); });
}

float SliderWithButton::Value() const { return slider->Value(); }
void SliderWithButton::SetValue(float value) { slider->SetValue(value); }

void SliderWithButton::SetLimit(float min, float max) {
  slider->SetMin(min);
  slider->SetMax(max);
  onChangeLimit.OnNext({});
}

void SliderWithButton::Move(int steps) {
  const float step = slider->HasWholeNumbers() ? 1 : (slider->Max() - slider->Min()) / kStepsToTheEnd;
  SetValue(slider->Value() + static_cast<float>(steps) * step);
}

rx::Observable<SliderValueEvent> SliderWithButton::ObserveValue() const {
  const auto changes = slider->ObserveValue().Select([](float) { return rx::Unit{}; }).Merge(onChangeLimit);
  return changes.Select([slider = engine::Weak<engine::Slider>(slider)](auto) {
    return SliderValueEvent{slider->Value(), slider->Min(), slider->Max()};
  });
}

void SliderWithButton::Show(const SliderValueEvent& value) const {
  if (currentValue) currentValue->SetText(engine::ToString(value.current, "#,0.##"));
  if (disablesAtLimits) {
    buttonToDecrease->SetInteractable(value.min < value.current);
    buttonToIncrease->SetInteractable(value.current < value.max);
  }
  const bool hasChoice = value.min < value.max;
  canvasGroup->SetAlpha(hasChoice ? 1 : kDimmed);
  canvasGroup->SetInteractable(hasChoice);
}

}  // namespace ui
