// Tests that the gauges follow the asset loader without jumping.

#include "ui/indicators/loading_progress.h"

#include "app/busy/connect_indicator.h"
#include "engine/ui/canvas.h"
#include "engine/ui/slider.h"
#include "ui/indicators/connect_sign.h"
#include "ui/indicators/loading_gauge_views.h"
#include "ui/indicators/loading_progress_reporter.h"
#include "ui/resident_view.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

class LoadingProgressTest : public WindowTest {
 protected:
  LoadingProgressTest() {
    progress.Setup({.requests = [this] { return requests; },
                    .requestProgress = [this] { return requestProgress; },
                    .downloadProgress = [this] { return downloaded; },
                    .downloadedCount = [] { return 0; }});
  }
  float Rate() const { return engine::Part<engine::Slider>(*Shown<LoadingGaugeView>().front(), "slider").Value(); }
  bool IsHidden() {
    return loop.StepUntil([&] { return !progress.IsShow(); }, 60);
  }

  LoadingProgress& progress = LoadingProgress::Instance();
  int requests = 0;
  float requestProgress = 0, downloaded = 1;
  bool isComplete = false;
  std::function<void()> complete = [this] { isComplete = true; };
};

TEST_F(LoadingProgressTest, MovesInSmallSteps) {
  requests = 4;
  progress.Show({.onComplete = complete});
  EXPECT_EQ(Rate(), 0);
  requests = 2;
  loop.Step();
  EXPECT_THAT(Rate(), FloatNear(0.1f, 1e-5f));
  Wait(0.5);
  EXPECT_THAT(Rate(), FloatNear(0.5f, 1e-5f));
  EXPECT_EQ(ShownText<LoadingGaugeView>("loadingCount"), "3/4");
  requestProgress = 0.5;
  Wait(0.5);
  EXPECT_THAT(Rate(), FloatNear(0.625f, 1e-5f));
  EXPECT_FALSE(isComplete);
  requests = 0;
  EXPECT_TRUE(IsHidden());
  EXPECT_TRUE(isComplete);
}

TEST_F(LoadingProgressTest, ShowsItsPartOfAllRequests) {
  requests = 3;
  progress.Show({.onComplete = complete, .autoClose = false, .start = 2, .max = 10, .batch = 3});
  EXPECT_THAT(Rate(), FloatNear(0.2f, 1e-5f));
  requests = 0;
  EXPECT_TRUE(loop.StepUntil([&] { return isComplete; }, 60));
  EXPECT_THAT(Rate(), FloatNear(0.5f, 1e-5f));
  Wait(0.5);
  progress.Show({.start = 5, .max = 10, .batch = 3});
  EXPECT_EQ(Shown<LoadingGaugeView>().front()->Object().Get<engine::CanvasGroup>()->Alpha(), 1) << "fades in again";
}

TEST_F(LoadingProgressTest, CompletesAtOnceIfEverythingIsLoaded) {
  progress.Show({.onComplete = complete});
  EXPECT_TRUE(IsHidden());
  EXPECT_TRUE(isComplete);
}

TEST_F(LoadingProgressTest, StartsAtTheDownloadsProgress) {
  requests = 1;
  downloaded = 0.5;
  progress.ShowBySize({.onComplete = complete});
  EXPECT_EQ(Rate(), 0.5f);
  EXPECT_EQ(ShownText<LoadingGaugeView>("progressPercent"), "50.00");
  downloaded = 1;
  requests = 0;
  EXPECT_TRUE(IsHidden());
  EXPECT_TRUE(isComplete);
}

TEST_F(LoadingProgressTest, WaitsForEachManualStep) {
  std::set<int> steps;
  progress.ShowManual({.count = 3, .onStep = [&](int next) { steps.insert(next); }, .onComplete = complete});
  Wait(0.5);
  EXPECT_THAT(Rate(), FloatNear(1 / 3.f, 1e-5f));
  EXPECT_THAT(steps, ElementsAre(1));
  progress.NextStep();
  Wait(0.5);
  progress.NextStep();
  EXPECT_TRUE(IsHidden());
  EXPECT_TRUE(isComplete);
  EXPECT_THAT(steps, ElementsAre(1, 2));
}

TEST_F(LoadingProgressTest, HidingResetsItsSpeed) {
  requests = 1;
  for (const float step : {0.5f, 0.1f}) {
    progress.Show({.autoClose = false});
    if (step == 0.5f) progress.SetSpeed(step);
    requestProgress = 0.9f;
    loop.Step();
    EXPECT_THAT(Rate(), FloatNear(step, 1e-5f));
    requestProgress = 0;
    progress.Hide();
    EXPECT_TRUE(IsHidden());
  }
}

TEST_F(LoadingProgressTest, FollowsAReporter) {
  LoadingProgressReporter reporter(2, 400);
  progress.Show(reporter);
  reporter.ReportProgress(0.9f);
  reporter.Done(100);
  EXPECT_EQ(Rate(), 0.9f) << "never falls back";
  EXPECT_EQ(ShownText<LoadingGaugeView>("loadingCount"), "1/2");
  reporter.Done(300);
  EXPECT_EQ(Rate(), 1);
}

TEST_F(LoadingProgressTest, CustomGaugeIsCreatedAnew) {
  auto& general = GeneralLoadingProgress::Instance();
  general.Setup({});
  for (int time = 0; time < 2; ++time) {
    general.Show(ResidentView<MovieSceneLoadingGaugeView>(), {});
    EXPECT_EQ(Shown<MovieSceneLoadingGaugeView>().size(), 1u);
    Wait(1);
    EXPECT_TRUE(window.Object().GetAllInChildren<MovieSceneLoadingGaugeView>().empty());
  }
}

TEST_F(LoadingProgressTest, ConnectSignFollowsTheIndicator) {
  const auto connecting = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::Connecting);
  ConnectSign::Instance().Setup();
  ConnectSign::Instance().Setup();
  EXPECT_EQ(Shown<ConnectSignView>().size(), 1u);
  connecting.Dispose();
  EXPECT_TRUE(Shown<ConnectSignView>().empty());
}

}  // namespace
}  // namespace ui
