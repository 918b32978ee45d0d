/*
 * Checks how a raw battery charge maps to a level, and that a change is noticed by polling over
 * frames.
 */
#include "app/device/battery.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "support/fake_services.h"

namespace app {
namespace {

using enum BatteryLevel;

TEST(Battery, LevelIsPolled) {
  // The border of High lies between 0.66 and 0.67; an empty battery is Low, whereas a negative
  // charge is Unknown.
  for (const auto& [raw, level] : {std::pair(0.67f, High), {0.66f, Middle}, {0.f, Low}, {-1.f, Unknown}})
    EXPECT_EQ(CalcBatteryLevel(raw), level) << raw;

  engine::FrameLoop loop;
  const support::FakeServices services;
  std::vector<BatteryLevel> seen;
  const auto watching = ObserveBatteryLevel().Subscribe([&](BatteryLevel level) { seen.push_back(level); });
  services.device->batteryLevel = 0.1f;
  // The charge has already dropped, but after 299 frames only the first level has been seen; the
  // next poll falls within the two frames that follow.
  loop.Step(299);
  EXPECT_THAT(seen, testing::ElementsAre(High));
  loop.Step(2);
  EXPECT_THAT(seen, testing::ElementsAre(High, Low));
  watching.Dispose();
}

}  // namespace
}  // namespace app
