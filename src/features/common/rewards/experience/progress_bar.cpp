#include "features/common/rewards/experience/progress_bar.h"

#include <algorithm>
#include <cmath>

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"

namespace common {

void ProgressBar::Setup(int value, int min, int max) {
  if (max <= min) return ShowMax();
  SetRange(min, max);
  SetSliderValue(float(value - min) / float(max - min));
  ShowCurrentValue(value);
}

void ProgressBar::ShowMax() {
  SetSliderValue(kAtMax);
  if (currentValueLabel) currentValueLabel->SetText("");
  if (maxValueLabel) maxValueLabel->SetText(app::Term("Max"));
}

void ProgressBar::SetSliderValue(float fraction) {
  sliderValue = fraction;
  const bool isAtMax = fraction < 0;
  slider->SetValue(isAtMax ? 1 : fraction);
  if (percentageLabel)
    percentageLabel->SetText(isAtMax ? "" : engine::ToString(std::trunc(fraction * 100 * 100) / 100.0, "00.00"));
  if (valueSeparator) valueSeparator->SetActive(!isAtMax);
  if (percentMarkLabel) percentMarkLabel->SetText(isAtMax ? app::Term("Max").ToString() : "%");
}

void ProgressBar::SetActiveEffect(bool isActive) {
  if (effectRoot) effectRoot->SetActive(isActive);
}

engine::Task<> ProgressBar::Move(float from, float to) {
  to = std::min(to, 1.f);
  SetSliderValue(from);
  while (sliderValue < to) {
    const auto step = static_cast<float>(engine::FrameLoop::Current().Time().delta) * speed;
    SetSliderValue(std::min(sliderValue + step, to));
    ShowCurrentValue(minValue + static_cast<int>(sliderValue * float(maxValue - minValue)));
    co_await engine::NextFrame();
  }
  if (sliderValue < 1) co_return;
  SetActiveEffect(false);
  SetActiveEffect(true);
}

engine::Task<> ProgressBar::Move(int from, int to, int min, int max) {
  Setup(from, min, max);
  if (max <= min) co_return;
  co_await Move(sliderValue, float(to - min) / float(max - min));
  ShowCurrentValue(std::max(from, to));  // the fraction may round to one less
}

void ProgressBar::SetRange(int min, int max) {
  minValue = min;
  maxValue = max;
  if (maxValueLabel) maxValueLabel->SetText(std::to_string(max));
}

void ProgressBar::ShowCurrentValue(int value) {
  if (currentValueLabel) currentValueLabel->SetText(std::to_string(value));
}

}  // namespace common
