// The sample player visits the game on thirty days in a row, with the same saves.

#include "app/clock/app_date_time.h"
#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "features/goals/missions/rules/mission_data.h"
#include "features/goals/missions/rules/mission_lists.h"
#include "master/look_up.h"
#include "pmaster/event.pb.h"
#include "pmaster/mission.pb.h"
#include "support/journey_test.h"
#include "support/kept_journey.h"
#include "support/sample_ids.h"
#include "world/conditions.h"
#include "world/referee/background_runs.h"
#include "world/refusal.h"

namespace {

// A visit some days after the first one.
struct Visit : support::KeptJourney {
  Visit(const support::TemporaryFolder& kept, int day)
      : KeptJourney(kept.path, {.secondsLater = int64_t{24 * 3600} * day, .followsCalendar = true}) {
    player.sees = [this](const journey::Sight&) {
      wasAskedForLight |=
          testing::Value(journey::VisibleTexts(), testing::Contains(testing::HasSubstr("Your light has gone out")));
    };
    player.WalkHome();
  }

  proto::StoredData& Stored() { return world.Player(sample::kMira).Get<proto::StoredData>(); }

  bool wasAskedForLight = false;
};

goals::MissionPtr FindEventMission(uint32_t id) {
  for (const auto& mission : goals::BuildEventMissionList(1, nullptr))
    if (mission->GetMasterID() == id) return mission;
  return nullptr;
}

TEST(ThirtyDays, BringLoginBonusesEventsAndSeasons) {
  constexpr uint32_t kDraws = 5, kEnough = 10, kOldExp = 5000, kBattles = 3;
  const support::TemporaryFolder kept;
  std::string event, season;
  int events = 0, seasons = 0, questions = 0;
  for (int day = 0; day < 30; ++day) {
    SCOPED_TRACE("day " + std::to_string(day));
    Visit visit(kept, day);
    questions += visit.wasAskedForLight;
    EXPECT_EQ(visit.Stored().login_bonus().list().at(1).sequence(), 45u + static_cast<uint32_t>(day));
    if (day > 0) {
      EXPECT_EQ(visit.Stored().background_battle().total(), kBattles);
      EXPECT_EQ(visit.Stored().background_battle().status(), "close");
    }

    // Progress is kept until the event or the season ends.
    const auto draws = FindEventMission(kDraws);
    const auto& opened = world::Existing(master::Find<pmaster::EventMissionGroup>(1)).open_date();
    if (std::exchange(event, opened) == opened) {
      EXPECT_TRUE(draws->IsComplete());
    } else if (++events > 1) {
      EXPECT_EQ(draws->GetCurrentValue(), 0u);
    }
    const auto& begun = world::Existing(master::FirstWith<&pmaster::SeasonPass::id>(1)).open_date();
    auto& pass = (*visit.Stored().mutable_season_pass()->mutable_list())[1];
    if (std::exchange(season, begun) == begun) {
      EXPECT_GE(pass.exp(), kOldExp);
    } else if (++seasons > 1) {
      EXPECT_LT(pass.exp(), kOldExp);
    }

    visit.world.Edit(sample::kMira, [&](world::Request& request) {
      (*request.Data().mutable_season_pass()->mutable_list())[1].set_exp(kOldExp);
      if (!draws->IsComplete()) world::CountCondition(request, proto::ConditionTypeID::GachaCount, kEnough);
      world::BeginBackgroundRun(request, {.room = "run", .stageId = sample::kFirstBattle, .count = kBattles});
    });
  }
  EXPECT_GE(events, 3);
  EXPECT_GE(seasons, 2);
  EXPECT_EQ(questions, 1) << "for one light that has burnt out";

  const Visit muchLater(kept, 30 + 40);
  EXPECT_TRUE(app::IsComebackPlayer(app::StoredContext::Instance()));
}

}  // namespace
