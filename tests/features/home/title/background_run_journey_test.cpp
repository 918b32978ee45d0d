#include "engine/text/format.h"
#include "support/journey_test.h"

namespace home {
namespace {

using testing::Contains;

struct BackgroundRunJourney : support::JourneyTest {};

TEST_F(BackgroundRunJourney, TitleShowsProgressUntilStopped) {
  ChangePlayer(engine::Format(R"(background_battle {{ room_id: "run" status: "open" loop_cnt: 50 started_at: "{0:X}"
                                  summary: "{{\"stage\":111002,\"endsWhenLost\":true,\"seconds\":60}}" }})",
                              world.UnixNow() - 150));
  game::Start();
  for (const char* button : {"tapScreen", "AgreeButton", "positiveButton"}) player.Press(button);
  Settle();
  EXPECT_THAT(Texts(), Contains("2/50"));
  Press("negativeButton");
  Press("tapScreen");
  Press("positiveButton");
  player.GoOn();
  EXPECT_EQ(Stored().background_battle().status(), "close");
  EXPECT_LT(Stored().background_battle().total(), 50u);
}

}  // namespace
}  // namespace home
