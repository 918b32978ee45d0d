/*
 * Steps a frame loop under the static time scales and checks how global, battle logic and UI
 * speeds act on each other, on delta time and on tweens.
 */
#include "figures/time/time_manager.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/tween/tween.h"

namespace figures {
namespace {

TEST(TimeManager, PausingTheLogicKeepsOtherClocksRunning) {
  engine::FrameLoop loop;
  std::vector<float> speeds;
  rx::CompositeDisposable subscriptions;
  subscriptions << TimeManager::OnChangeGlobalScaleAsObservable().Subscribe([&](float s) { speeds.push_back(s); });

  TimeManager::SetGlobalScale(2);
  // The repeated 2 is not published: the listener gets 1 on subscribing, 2 once, then 1 from
  // Reset.
  TimeManager::SetGlobalScale(2);
  TimeManager::StopBattleLogic(true);
  loop.Step(0.1);
  EXPECT_EQ(TimeManager::NormalizedBattleLogicScale(), 0);
  EXPECT_EQ(TimeManager::NormalizedBattleUiScale(), 2);
  EXPECT_FLOAT_EQ(TimeManager::DeltaTime(), 0.2f);

  TimeManager::Reset();
  EXPECT_EQ(TimeManager::NormalizedBattleLogicScale(), 1);
  EXPECT_THAT(speeds, testing::ElementsAre(1, 2, 1));
}

TEST(TimeManager, TweensFollowTheBattleSpeed) {
  engine::FrameLoop loop;
  auto tween = engine::Tween::Over(10, [](double) {}).Play();
  TimeManager::SetGlobalScale(2);
  loop.Step(0.1);
  EXPECT_NEAR(tween.Position(), 0.2, 1e-6);

  TimeManager::SetGlobalScale(1);
  TimeManager::SetBattleUiScale(0);
  TimeManager::Reset();
  // Reset has lifted the UI scale from 0 back to 1, so this step adds 0.1 to the 0.2 already
  // played.
  loop.Step(0.1);
  EXPECT_NEAR(tween.Position(), 0.3, 1e-6);
}

}  // namespace
}  // namespace figures
