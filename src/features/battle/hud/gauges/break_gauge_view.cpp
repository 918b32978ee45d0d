#include "features/battle/hud/gauges/break_gauge_view.h"

#include <algorithm>
#include <cmath>

#include "features/battle/hud/gauges/status_gauge_view.h"

namespace battle {

void BreakGaugeView::SetRatio(float ratio, bool isImmediate) {
  toRatio = ClampGaugeRatio(ratio);
  if (isImmediate) pointGauge->SetFillAmount(toRatio);
  fromRatio = pointGauge->FillAmount();
  remainTime = isImmediate ? 0 : gaugeAnimationTime.Get();
}

void BreakGaugeView::Update() {
  if (remainTime <= 0) return;
  remainTime = std::max(0.f, remainTime - BattleUiSeconds());
  pointGauge->SetFillAmount(std::lerp(toRatio, fromRatio, remainTime / gaugeAnimationTime));
}

void BreakGaugeView::SetBreakState(bool broken) {
  isBreak = broken;
  breakIcon->SetActive(broken);
  recoveryGauge->Object().SetActive(broken);
  pointGauge->Object().SetActive(!broken);
  if (broken) return;
  elapsedTime = 0;
  recoveryGauge->SetFillAmount(0);
}

void BreakGaugeView::SetCurrentRecoveryTime(float seconds) {
  SetBreakState(seconds > 0);
  elapsedTime = seconds;
}

void BreakGaugeView::OnUpdateGauge(float dt) {
  if (!isBreak) return;
  elapsedTime = std::max(0.f, elapsedTime + dt);
  recoveryGauge->SetFillAmount(recoveryTime > 0 ? elapsedTime / recoveryTime : 1);
}

}  // namespace battle
