/*
 * Checks two sets of flags, the input lock and the connection indicator, whose On returns a guard
 * that takes the flag back when disposed. The lock counts the guards of each reason, while the
 * indicator has one shared bit for each, which the first disposal clears.
 */
#include <gmock/gmock.h>

#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"

namespace app {
namespace {

struct BusyTest : testing::Test {
  ~BusyTest() override { Hanger::ResetProcessState(); }
};

TEST_F(BusyTest, InputLockCountsEachReason) {
  auto& lock = SharedInteractableMask::Instance();
  std::vector<int> masks;
  lock.ObserveMask().Subscribe([&](InteractableMask mask) { masks.push_back(static_cast<int>(mask)); }).Forget();

  const auto first = lock.On(InteractableMask::Dialog), second = lock.On(InteractableMask::Dialog);
  const auto other = lock.On(InteractableMask::Default);
  first.Dispose();
  first.Dispose();
  second.Dispose();
  // 0 arrives on subscribing, 32 with the first Dialog guard, 33 with Default, and 1 when no
  // Dialog guard is left. The second Dialog guard changes no bit and emits nothing.
  EXPECT_THAT(masks, testing::ElementsAre(0, 32, 33, 1));

  lock.Clear();
  EXPECT_EQ(lock.Mask(), InteractableMask::None);
  const auto again = lock.On(InteractableMask::Default);
  other.Dispose();  // this guard's bit was already cleared
  EXPECT_EQ(lock.Mask(), InteractableMask::Default);

  Hanger::ResetProcessState();
  // A guard may outlive its lock, and disposing it then must not fail.
  again.Dispose();
}

TEST_F(BusyTest, ConnectIndicatorBitsAreShared) {
  auto& indicator = ConnectIndicator::Instance();
  std::vector<bool> shown;
  indicator.ObserveShown().Subscribe([&](bool is) { shown.push_back(is); }).Forget();

  const auto request = indicator.On(ConnectIndicatorMask::Connecting);
  const auto entry = indicator.On(ConnectIndicatorMask::BattleEnter);
  request.Dispose();
  // Hide affects only what is shown: BattleEnter is still set, so the indicator stays busy.
  const auto hidden = indicator.On(ConnectIndicatorMask::Hide);
  EXPECT_TRUE(indicator.IsBusy());
  hidden.Dispose();
  const auto sameEntry = indicator.On(ConnectIndicatorMask::BattleEnter);
  // This clears BattleEnter although sameEntry hasn't been disposed.
  entry.Dispose();
  const auto stillHidden = indicator.On(ConnectIndicatorMask::Hide);
  EXPECT_FALSE(indicator.IsBusy());
  EXPECT_THAT(shown, testing::ElementsAre(false, true, false, true, false));
  EXPECT_TRUE(indicator.On(ConnectIndicatorMask::None).IsDisposed());
}

}  // namespace
}  // namespace app
