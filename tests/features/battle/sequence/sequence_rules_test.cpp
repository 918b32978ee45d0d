#include <gtest/gtest.h>

#include "features/battle/sequence/rules/battle_clock.h"

namespace battle {
namespace {

TEST(BattleClock, FollowsTheServerInTheRoomAndTheFramesOutsideIt) {
  constexpr int32_t kLargest = std::numeric_limits<int32_t>::max();
  const engine::FrameTime frame{.delta = 0.02, .scale = 2};
  BattleClock clock(kLargest - 110);
  EXPECT_FLOAT_EQ(clock.Tick(kLargest - 10, true, frame), 0.2f);
  EXPECT_FLOAT_EQ(clock.Tick(-kLargest + 38, true, frame), 0.1f) << "the timestamp wrapped around";
  EXPECT_FLOAT_EQ(clock.Tick(5000, false, frame), 0.02f);
  EXPECT_FLOAT_EQ(clock.Tick(5030, true, frame), 0.06f);
}

}  // namespace
}  // namespace battle
