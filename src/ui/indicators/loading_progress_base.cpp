#include "ui/indicators/loading_progress_base.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "ui/indicators/loading_gauge_views.h"
#include "ui/indicators/loading_progress_reporter.h"

namespace ui {

using engine::NextFrame;
using engine::Task;

LoadingProgressBase::LoadingProgressBase(const LoadingGaugeViewBase& original, engine::SceneObject& parent,
                                         LoadingFigures figures)
    : view(engine::Instantiate(original, &parent)), figures(std::move(figures)) {
  view->Object().SetActive(false);
}

LoadingProgressBase::~LoadingProgressBase() {
  if (view) view->Object().Destroy();
}

void LoadingProgressBase::Appear() {
  const bool isShown = IsShow() && !isLeaving;
  hiding.Clear();
  isLeaving = false;
  if (isShown) return;  // the next part of a download
  view->Object().SetActive(true);
  view->Enter().Forget();
}

Task<> LoadingProgressBase::Run(Task<> monitor, std::function<void()> onComplete, bool autoClose) {
  co_await monitor;
  if (onComplete) onComplete();
  if (autoClose) Hide();
}

void LoadingProgressBase::Show(const GaugeOptions& options) {
  Appear();
  view->EnableRaycastBlock(options.blocksTouches);
  moving = Run(FollowCount(options), options.onComplete, options.autoClose).Owned();
}

void LoadingProgressBase::ShowBySize(const GaugeOptions& options) {
  Appear();
  view->EnableRaycastBlock(options.blocksTouches);
  moving = Run(FollowSize(options), options.onComplete, options.autoClose).Owned();
}

void LoadingProgressBase::ShowManual(const GaugeSteps& steps) {
  Appear();
  isNextStep = false;
  moving = Run(FollowSteps(steps), steps.onComplete, steps.autoClose).Owned();
}

void LoadingProgressBase::Show(const LoadingProgressReporter& reporter) {
  Appear();
  view->SetMaxCount(reporter.TotalCount());
  const auto following = std::make_shared<rx::CompositeDisposable>();
  *following << reporter.ObserveCount().Subscribe([this](int count) { view->SetCurrentCount(count); })
             << reporter.ObserveProgress().Subscribe([this](float rate) { view->SetRate(rate); });
  moving = rx::Disposable([following] { following->Dispose(); });
}

float LoadingProgressBase::Glide(float rate, float goal) const {
  const float step = speed * static_cast<float>(engine::FrameLoop::Current().Time().scale);
  return goal > rate ? std::min(goal, rate + step) : rate;
}

Task<> LoadingProgressBase::FollowCount(GaugeOptions options) {
  const bool isAll = options.max == GaugeOptions::kAllRequests;
  const int total = isAll ? figures.requests() : options.max;
  view->SetMaxCount(total);
  if (total <= 0) co_return;  // everything was already loaded
  const auto share = [total](float count) { return count / static_cast<float>(total); };
  const int end = isAll ? total : options.batch + options.start;
  const float target = options.batch == 0 ? 1 : share(static_cast<float>(options.batch + options.start));
  float rate = share(static_cast<float>(options.start));
  do {
    const int done = end - figures.requests();
    rate = Glide(rate, std::min(1.f, share(static_cast<float>(done) + figures.requestProgress())));
    view->SetCurrentCount(std::min(total, done + 1));
    view->SetRate(rate);
    co_await NextFrame();
  } while (rate < target);
}

Task<> LoadingProgressBase::FollowSize(GaugeOptions options) {
  const int total = options.max == GaugeOptions::kAllRequests ? figures.requests() : options.max;
  view->SetMaxCount(total);
  int waiting = 0;
  float rate = figures.downloadProgress();
  do {
    waiting = figures.requests();
    rate = Glide(rate, figures.downloadProgress());
    view->SetCurrentCount(std::min(total, figures.downloadedCount() + 1));
    view->SetRate(rate);
    co_await NextFrame();
  } while (waiting > 0);
}

Task<> LoadingProgressBase::FollowSteps(GaugeSteps steps) {
  const int count = std::max(steps.count, 1);
  view->SetMaxCount(count);
  int index = steps.index;
  float rate = 0, target = 1 / static_cast<float>(count);
  while (true) {
    rate = Glide(rate, target);
    view->SetCurrentCount(std::min(count, index + 1));
    view->SetRate(rate);
    if (std::exchange(isNextStep, false)) target = static_cast<float>(++index + 1) / static_cast<float>(count);
    co_await NextFrame();
    if (rate >= 1) co_return;
    if (rate >= target && index + 1 < count && steps.onStep) steps.onStep(index + 1);
  }
}

void LoadingProgressBase::Hide() {
  if (!view) return;
  isLeaving = true;
  hiding = Leave().Owned();
}

Task<> LoadingProgressBase::Leave() {
  const auto leaving = view->Exit();
  co_await leaving;
  if (!view) co_return;
  speed = DefaultSpeed;
  view->Object().SetActive(false);
  moving.Clear();
  manageHide.OnNext({});
  manageHide.OnCompleted();
}

bool LoadingProgressBase::IsShow() const { return view && view->Object().IsActive(); }

}  // namespace ui
