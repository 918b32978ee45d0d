// The client's two loading gauges:
//
//   LoadingProgress::Instance().Show({.onComplete = [=] { Start(); }});

#pragma once

#include <memory>

#include "app/singleton.h"
#include "ui/indicators/loading_progress_base.h"

namespace ui {

// The default gauge.
class LoadingProgress : public app::Singleton<LoadingProgress> {
 public:
  // Called when the client starts, and after each soft reset. Only the first call has an effect, and only if there is a
  // window.
  void Setup(const LoadingFigures& figures);

  void Show(const GaugeOptions& options) { Gauge().Show(options); }
  void ShowBySize(const GaugeOptions& options) { Gauge().ShowBySize(options); }
  void ShowManual(const GaugeSteps& steps) { Gauge().ShowManual(steps); }
  void Show(const LoadingProgressReporter& reporter) { Gauge().Show(reporter); }
  void NextStep() { Gauge().NextStep(); }
  void Hide() { Gauge().Hide(); }
  bool IsShow() const { return indicator && indicator->IsShow(); }
  void SetSpeed(float speed) { Gauge().SetSpeed(speed); }

 private:
  LoadingProgressBase& Gauge() const;
  std::unique_ptr<LoadingProgressBase> indicator;
};

// A gauge with a view of the caller, created anew each time.
class GeneralLoadingProgress : public app::Singleton<GeneralLoadingProgress> {
 public:
  void Setup(const LoadingFigures& value) { figures = value; }

  void Show(const LoadingGaugeViewBase& original, const GaugeOptions& options);
  void ShowBySize(const LoadingGaugeViewBase& original, const GaugeOptions& options);
  void ShowManual(const LoadingGaugeViewBase& original, GaugeSteps steps);  // has no effect while it is shown
  void NextStep();
  void Hide();
  void SetSpeed(float value) { speed = value; }

 private:
  LoadingProgressBase* Gauge(const LoadingGaugeViewBase& original);

  LoadingFigures figures;
  std::shared_ptr<LoadingProgressBase> indicator;
  float speed = LoadingProgressBase::DefaultSpeed;
  rx::SerialDisposable end;
};

}  // namespace ui
