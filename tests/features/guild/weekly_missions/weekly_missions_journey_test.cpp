#include "support/journey_test.h"
#include "support/world_clock.h"

namespace guild {
namespace {

using testing::Contains;

struct WeeklyMissionsJourney : support::JourneyTest {
  void OpenInGuild(const std::string& scene) {
    ChangePlayer("guild_info { guild_id: 1 }");
    Open(scene);
  }
};

TEST_F(WeeklyMissionsJourney, ReceivesOneLevelAfterARefusalAndThenAllThatAreReached) {
  support::GoToWeekday(world, engine::DayOfWeek::Sunday);  // the others have done almost all of their part
  OpenInGuild("guild_achievements");
  const uint64_t coins = Stored().player().guild_coin();
  RefuseNext("/mission/guild/weekly/complete");
  Press("missionList.0/buttonToGainReward");
  Press("positiveButton");
  EXPECT_EQ(Stored().player().guild_coin(), coins);

  Press("missionList.0/buttonToGainReward");
  EXPECT_EQ(Stored().player().guild_coin(), coins + 30);
  Press("buttonOk");
  EXPECT_THAT(Texts(), Contains("Level 2 of 5"));
  Press("buttonGetAllRewardMission");
  EXPECT_EQ(Stored().player().guild_coin(), coins + 30 + 60 + 30);
}

TEST_F(WeeklyMissionsJourney, TheHallShowsWhatAWeeksContributionIsWorth) {
  OpenInGuild("guild_joined_top");
  Press("positiveButton");
  Press("buttonMenuOpen");
  Press("buttonContribution");
  EXPECT_THAT(Texts(), Contains("Your contribution this week"));
  EXPECT_THAT(Texts(), Contains("100 ～ 299"));
  Press("Your guild/buttonTab");
  EXPECT_THAT(Texts(), Contains("1,000 ～ 4,999"));
}

}  // namespace
}  // namespace guild
