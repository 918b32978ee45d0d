// The world and a client keep running while events, contests and seasons end and the next ones begin.

#include "engine/values/date_time.h"
#include "master/look_up.h"
#include "master/row_text.h"
#include "pmaster/event.pb.h"
#include "proto/reward.pb.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/conditions.h"
#include "world/referee/background_runs.h"

namespace world {
namespace {

using testing::Contains;
using testing::Not;

constexpr int64_t kHour = 3600;

// Seconds until eight in the evening of the last day of a season, on which an event ends, too.
int64_t SecondsToTheLastEvening() {
  constexpr int64_t kSeason = 28 * 24 * kHour;
  return kSeason - (engine::DateTime::UtcNow().ToUnixSeconds() - master::FirstRound()) % kSeason - 8 * kHour;
}

struct Rounds : support::JourneyTest {
  Rounds() : JourneyTest({.secondsLater = SecondsToTheLastEvening(), .followsCalendar = true}) {}

  void PassHours(int hours) {
    world.SetUnixNow(world.UnixNow() + hours * kHour);
    Settle();
  }
  std::vector<std::string> Presents() {
    std::vector<std::string> titles;
    world.Edit(Database::kFirstAccount, [&titles](Request& request) {
      for (const auto& present : request.Private<proto::PresentBoxList>().list())
        titles.push_back(present.box_info().present_title());
    });
    return titles;
  }
};

TEST_F(Rounds, RunningClientLoadsTheNextRoundAtHome) {
  const auto opening = [] { return master::Find<pmaster::EventMissionGroup>(1)->open_date(); };
  Open("shop");
  const auto last = opening();
  PassHours(9);
  player.Touch("buttonHome");
  WaitForText("There is newer game data");
  player.Touch("positiveButton");
  player.GoOn();
  EXPECT_NE(opening(), last);

  scene::Transition::Jump("shop");
  Settle();
  PassHours(24);
  Press("buttonHome");
  EXPECT_EQ(Scene(), "field_normal");
  EXPECT_FALSE(Shows("There is newer game data")) << "a new day is no new round";
}

TEST_F(Rounds, UncollectedRewardsBecomePresents) {
  constexpr uint32_t kDraws = 5, kEnough = 10;
  LogIn();
  world.Edit(Database::kFirstAccount,
             [](Request& request) { CountCondition(request, proto::ConditionTypeID::GachaCount, kEnough); });
  EXPECT_THAT(Presents(), Not(Contains("From the last event")));
  PassHours(9);
  EXPECT_THAT(Presents(), Contains("From the last event"));
  EXPECT_EQ(Stored().event_mission().list().at(kDraws).complete(), 0u) << "it begins anew";

  world.Player().Get<proto::PresentBoxList>().Clear();
  PassHours(24);
  EXPECT_THAT(Presents(), Not(Contains("From the last event")));
}

TEST_F(Rounds, NextRoundBeginsAfterTheClockWasAhead) {
  constexpr int kMonth = 28 * 24;
  LogIn();
  for (const int hours : {2 * kMonth, -2 * kMonth}) {
    PassHours(hours);
    Presents();
  }
  world.Player().Get<proto::PresentBoxList>().Clear();
  ChangePlayer("season_pass { list { key: 1 value { season_pass_id: 1 exp: 500 } } }");
  PassHours(9);
  EXPECT_THAT(Presents(), Contains("From the last season"));
}

TEST_F(Rounds, BackgroundBattlesCountForTheirSeason) {
  ChangePlayer("season_pass { list { key: 1 value { season_pass_id: 1 } } }");
  LogIn();
  world.Edit(Database::kFirstAccount, [](Request& request) {
    BeginBackgroundRun(request, {.room = "run", .stageId = sample::kFirstBattle, .count = 10});
  });
  PassHours(24);
  EXPECT_THAT(Presents(), Contains("From the last season"));
}

}  // namespace
}  // namespace world
