#include "ui/indicators/loading_gauge_views.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "ui/messages/general_message_view.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {

using engine::Format;

LoadingGaugeViewBase::LoadingGaugeViewBase() = default;
LoadingGaugeViewBase::~LoadingGaugeViewBase() = default;

engine::Task<> LoadingGaugeViewBase::Enter() const { return PlayEnter(invoker); }
engine::Task<> LoadingGaugeViewBase::Exit() const { return PlayExit(invoker); }

LoadingGaugeView::LoadingGaugeView() = default;
LoadingGaugeView::~LoadingGaugeView() = default;

void LoadingGaugeView::Created() {
  ShowCount();
  SetRate(0);
}

void LoadingGaugeView::SetRate(float rate) {
  const float shown = std::min(rate, 1.f);
  slider->SetValue(shown);
  progressPercent->SetText(Format("{0:0.00}", shown * 100));
}

void LoadingGaugeView::SetCurrentCount(int count) {
  currentCount = count;
  ShowCount();
}

void LoadingGaugeView::SetMaxCount(int count) {
  maxCount = count;
  ShowCount();
}

void LoadingGaugeView::ShowCount() {
  if (loadingCount) loadingCount->SetText(Format("{0}/{1}", currentCount, maxCount));
}

void LoadingGaugeView::EnableRaycastBlock(bool isOn) { raycastBlocker->SetActive(isOn); }

MovieSceneLoadingGaugeView::MovieSceneLoadingGaugeView() = default;
MovieSceneLoadingGaugeView::~MovieSceneLoadingGaugeView() = default;

void MovieSceneLoadingGaugeView::SetRate(float rate) {
  const float shown = std::clamp(rate, 0.f, 1.f);
  gauge->SetFillAmount(shown);
  progressPercent->SetText(Format(shown >= 0.999999f ? "{0:0.0}" : "{0:0.00}", shown * 100));
}

}  // namespace ui
