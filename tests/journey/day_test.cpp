// A day of the sample player, by touches alone.

#include "journey/day.h"

#include "app/stored_data/job_deck_queries.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "support/journey_test.h"

namespace {

struct DayTest : support::JourneyTest {
  static uint32_t Power() { return character::TotalFightingPower(); }
};

TEST_F(DayTest, CanBePlayedByTouches) {
  player.WalkHome();
  const proto::StoredData before = Stored();
  const uint32_t power = Power();
  EXPECT_GT(before.currency().red_orb(), 3000u) << "the login bonus";

  journey::PlayDay(player);

  const proto::StoredData& after = Stored();
  EXPECT_GT(after.contents().list().at(1).stage_id(), before.contents().list().at(1).stage_id());
  EXPECT_EQ(Requests("/mission/daily/complete"), 1);
  EXPECT_EQ(after.contents_week_monster().list().size(), before.contents_week_monster().list().size() + 1);
  EXPECT_GT(Power(), power);
  const auto isNewInDeck = [&](const auto& entry) {
    return !before.equipment().list().contains(entry.first) && entry.second.level() > 1 &&
           app::IsEquipedSub(after.job_deck().list().at(1), entry.first);
  };
  EXPECT_TRUE(std::ranges::any_of(after.equipment().list(), isNewInDeck));
}

}  // namespace
