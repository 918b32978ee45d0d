#include "app/clock/app_date_time.h"
#include "engine/ui/input.h"
#include "support/pointer.h"
#include "ui/device_status/low_battery_mode_view.h"
#include "ui/window_test.h"

namespace ui {
namespace {

class LowBatteryTest : public WindowTest {};

TEST_F(LowBatteryTest, SwipeToTheRightRequestsTheEnd) {
  const struct {
    const char* what;
    glm::vec2 way;
    double seconds;
    bool ends;
  } cases[] = {
      {"far to the right, slowly", {60, 0}, 5, true},
      {"a little, slowly", {5, 0}, 5, false},
      {"fast to the left", {-300, 0}, 0.2, false},
      {"fast and steeply to the right", {8, 100}, 0.2, true},
  };
  for (const auto& c : cases) {
    auto& screen = *OpenLowBatteryMode();
    const auto staying = screen.ContinueMode();
    Wait(0.5);
    int requests = 0;
    screen.Subscriptions() << screen.ObserveInputEndRequest().Subscribe([&](auto) { ++requests; });
    auto& input = engine::Input::Current();
    const glm::vec2 from(400, 300);
    constexpr int kSteps = 10;
    input.PointerDown(0, from);
    for (int step = 1; step <= kSteps; ++step) {
      input.PointerMove(0, from + c.way * (float(step) / kSteps));
      loop.Step(c.seconds / kSteps);
    }
    input.PointerUp(0, from + c.way);
    loop.Step();
    EXPECT_EQ(requests, c.ends) << c.what;
    if (c.ends) {
      support::Drag(from, from + glm::vec2(200, 0));
      EXPECT_EQ(requests, 1) << "once is enough";
    }
    staying.Dispose();
    Wait(0.5);
    EXPECT_TRUE(Shown<LowBatteryModeView>().empty());
  }
}

TEST_F(LowBatteryTest, ShowsTheServersTime) {
  app::AppDateTime::SyncServerTimeFromUnix("1700000090");
  OpenLowBatteryMode();
  EXPECT_EQ(ShownText<LowBatteryModeView>("clock"), "07:14");
  Wait(32);
  EXPECT_EQ(ShownText<LowBatteryModeView>("clock"), "07:15");
}

}  // namespace
}  // namespace ui
