#include "features/battle/hud/gauges/tween_active_timer_view.h"

#include <cmath>

#include "engine/ui/rect_transform.h"

namespace battle {

void TweenActiveTimerView::Initialize() {
  timer = 0;
  engine::RectTransform::Of(Object()).SetAnchoredPosition({0, 0});
}

void TweenActiveTimerView::LateUpdate() {
  constexpr float kAmplitude = 6;
  constexpr float kRadiansPerSecond = 60;
  if (timer <= 0) return;
  timer -= FrameSeconds();
  if (timer <= 0) return Initialize();
  const float shift = kAmplitude * timer / time * std::sin(timer * kRadiansPerSecond);
  engine::RectTransform::Of(Object()).SetAnchoredPosition({shift, 0});
}

}  // namespace battle
