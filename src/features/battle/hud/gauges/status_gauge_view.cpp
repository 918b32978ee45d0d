#include "features/battle/hud/gauges/status_gauge_view.h"

#include <algorithm>
#include <cmath>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"

namespace battle {

float ClampGaugeRatio(float ratio) {
  if (ratio >= 0 && ratio <= 1) return ratio;
  engine::LogError(engine::Format("Out of range is ratio. ratio:{0}", ratio));
  return ratio > 1 ? 1 : 0;
}

int StatusGaugeView::CalcSplitIndex(float value) { return std::max(0, static_cast<int>(std::ceil(value)) - 1); }

float StatusGaugeView::CalcSplitRatio(float value) { return value - static_cast<float>(CalcSplitIndex(value)); }

void StatusGaugeView::SetupSplitGauge(int split) {
  if (splitGauges->empty()) throw engine::InvalidOperation("Invalid split gauges setting.");
  splitCount = std::clamp(split, 1, static_cast<int>(splitGauges->size()));
  SetRatio(1, true);
}

void StatusGaugeView::SetRatio(float ratio, bool isImmediate) {
  totalGaugeRatio = ClampGaugeRatio(ratio);
  toValue = GetRatio() * static_cast<float>(splitCount);
  const bool jumps = isImmediate || !backGauge;
  fromValue = jumps ? toValue : shownValue;
  remainTime = jumps ? 0 : backGaugeAnimationTime.Get();
  Show(fromValue);
}

void StatusGaugeView::Update() {
  if (remainTime <= 0) return;
  remainTime = std::max(0.f, remainTime - BattleUiSeconds());
  Show(std::lerp(toValue, fromValue, remainTime / backGaugeAnimationTime));
}

// Shows the bar of the back gauge. Until the back gauge reaches the new value's bar, the front gauge is full or empty.
void StatusGaugeView::Show(float backValue) {
  shownValue = backValue;
  const int bar = CalcSplitIndex(backValue);
  gauge->SetColor(splitGauges->at(static_cast<size_t>(bar)));
  gauge->SetFillAmount(toValue - static_cast<float>(bar));
  if (backGauge) backGauge->SetFillAmount(CalcSplitRatio(backValue));

  nextGaugeImage->Object().SetActive(bar > 0);
  nextGaugeImage->SetTint({0.5f, 0.5f, 0.5f, 1});
  if (bar > 0) nextGaugeImage->SetColor(splitGauges->at(static_cast<size_t>(bar - 1)));

  int below = 0;
  for (const auto icon : splitIcons) {
    ++below;
    icon->Object().SetActive(below < splitCount);
    icon->SetColor(engine::ThemeColor(below <= bar ? "white" : "well"));
  }
}

}  // namespace battle
