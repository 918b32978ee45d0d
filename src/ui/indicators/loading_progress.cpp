#include "ui/indicators/loading_progress.h"

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "ui/indicators/loading_gauge_views.h"
#include "ui/messages/shown_view.h"

namespace ui {

using scene::Window;

void LoadingProgress::Setup(const LoadingFigures& figures) {
  auto* const layer = FindLayer(Window::Hierarchy::IndicatorUI);
  if (indicator || !layer) return;
  indicator = std::make_unique<LoadingProgressBase>(ResidentView<LoadingGaugeView>(), *layer, figures);
}

LoadingProgressBase& LoadingProgress::Gauge() const {
  if (!indicator) throw engine::InvalidOperation("The loading gauge is not there yet; call LoadingProgress::Setup().");
  return *indicator;
}

LoadingProgressBase* GeneralLoadingProgress::Gauge(const LoadingGaugeViewBase& original) {
  if (!indicator) {
    auto* const layer = FindLayer(Window::Hierarchy::IndicatorUI);
    if (!layer) return nullptr;
    indicator = std::make_shared<LoadingProgressBase>(original, *layer, figures);
    end = indicator->ObserveManageHide().Subscribe([this](auto) {
      // Destroy the indicator at the end of the frame, as it is still emitting this event.
      engine::FrameLoop::Current().Once(engine::Phase::EndOfFrame, [gone = std::move(indicator)] {}).Forget();
    });
  }
  indicator->SetSpeed(speed);
  return indicator.get();
}

void GeneralLoadingProgress::Show(const LoadingGaugeViewBase& original, const GaugeOptions& options) {
  if (auto* const gauge = Gauge(original)) gauge->Show(options);
}

void GeneralLoadingProgress::ShowBySize(const LoadingGaugeViewBase& original, const GaugeOptions& options) {
  if (auto* const gauge = Gauge(original)) gauge->ShowBySize(options);
}

void GeneralLoadingProgress::ShowManual(const LoadingGaugeViewBase& original, GaugeSteps steps) {
  if (indicator) return;
  steps.index = 0;
  if (auto* const gauge = Gauge(original)) gauge->ShowManual(steps);
}

void GeneralLoadingProgress::NextStep() {
  if (indicator) indicator->NextStep();
}

void GeneralLoadingProgress::Hide() {
  if (indicator) indicator->Hide();
}

}  // namespace ui
