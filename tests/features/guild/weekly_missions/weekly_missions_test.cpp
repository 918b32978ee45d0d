#include "features/guild/weekly_missions/rules/weekly_missions.h"

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "proto/guild_contents.pb.h"
#include "support/expected_error.h"
#include "support/master.h"

namespace guild {
namespace {

using engine::DateTime;
using testing::ElementsAre;

// Mission 1 has levels 11 to 13 at 10, 20 and 30; they pay groups 1 and 2.
constexpr char kMaster[] = R"(
  condition_category { id: 1 condition_type_id: 102 text_description: 1 }
  text_lang { id: 0 } text_lang { id: 1 text: "{0} needed" }
  guild_weekly_mission_group { id: 1 resource_id: 3 } guild_weekly_mission_group { id: 2 resource_id: 9 }
  guild_weekly_mission { id: 12 group_id: 1 lv: 2 type_value: 20 condition_category_id: 1 }
  guild_weekly_mission { id: 13 group_id: 1 lv: 3 type_value: 30 condition_category_id: 1 }
  guild_weekly_mission { id: 11 group_id: 1 lv: 1 type_value: 10 condition_category_id: 1 reward_group_id_personal: 1 }
  guild_weekly_mission { id: 14 group_id: 1 lv: 4 type_value: 40 condition_category_id: 99 }
  guild_weekly_mission { id: 21 group_id: 2 lv: 1 type_value: 5 condition_category_id: 1 }
  reward_group { id: 1 reward_id: 1 } reward { id: 1 target_type: 5 quantity: 7 })";

struct GuildWeeklyMissionsTest : testing::Test {
  const support::MasterInTest master{kMaster};
  const DateTime monday{2024, 1, 1};
  const DateTime start = monday.AddHours(4);
  GuildWeeklyMissions missions;

  // "MONDAY" and "LATER" stand for this week and the next.
  void Update(std::string result, uint64_t guildId = 7) {
    for (const auto& [word, day] : {std::pair("MONDAY", monday), std::pair("LATER", monday.AddDays(7))}) {
      for (size_t at; (at = result.find(word)) != std::string::npos;)
        result.replace(at, strlen(word), "'" + app::AppDateTime::GetUtcHexText(day) + "'");
    }
    missions.Update(Record<proto::GuildWeeklyMissionResult>(result), guildId);
  }
  const GuildWeeklyMission& First() { return missions.All().at(0); }
};

TEST_F(GuildWeeklyMissionsTest, LevelsWithInvalidConditionAreLeftOut) {
  support::AddMasterRows(R"(condition_category { id: 2 condition_type_id: 601 text_description: 1 }
                            guild_weekly_mission { id: 15 group_id: 1 lv: 5 condition_category_id: 2 })");
  const support::ExpectedError ranking("Condition must be upward");
  const auto& all = GuildWeeklyMissionDefinitionRepositoryByMaster::Instance().GetAll();
  ASSERT_EQ(all.size(), 2u);
  std::vector<uint32_t> ids;
  for (const auto& level : all[0].levels) ids.push_back(level.id);
  EXPECT_THAT(ids, ElementsAre(11, 12, 13));
  EXPECT_EQ(all[0].levels[0].personalRewards.size(), 1u);
  EXPECT_EQ(all[0].icon, "Guild_Achivement_Donation");
  EXPECT_EQ(all[1].icon, "") << "an unknown category";
}

TEST_F(GuildWeeklyMissionsTest, LevelsAreReceivedInOrderOrAllAtOnce) {
  const struct {
    uint32_t progress;
    std::vector<uint32_t> paid;
    uint32_t current;
    std::vector<uint32_t> one, all;
  } cases[] = {{9, {}, 11, {}, {}},
               {10, {}, 11, {11}, {11}},
               {35, {}, 11, {11}, {11, 12, 13}},
               {35, {11}, 12, {12}, {12, 13}},
               {35, {12, 11}, 13, {13}, {13}},  // in whichever order the server names them
               {35, {11, 12, 13}, 13, {}, {}}};
  for (const auto& c : cases) {
    missions = {};
    std::string result = "list { mission_group_id: 1 day_monday: MONDAY progress: " + std::to_string(c.progress) + " }";
    result += " reward { ";
    for (const uint32_t id : c.paid)
      result += "list { guild_id: 7 day_monday: MONDAY mission_id: " + std::to_string(id) + " } ";
    Update(result + "}");
    SCOPED_TRACE(result);
    EXPECT_EQ(First().CurrentLevel().id, c.current);
    EXPECT_EQ(First().LevelsToReward(start, false), c.one);
    EXPECT_EQ(First().LevelsToReward(start, true), c.all);
    EXPECT_EQ(missions.CanBeRewarded(start), !c.one.empty());
  }
}

TEST_F(GuildWeeklyMissionsTest, WeekBeginsOnMondayAtFour) {
  Update("list { mission_group_id: 1 day_monday: MONDAY progress: 10 }");
  const struct {
    DateTime now;
    bool isOpen;
  } cases[] = {
      {start.AddSeconds(-1), false}, {start, true}, {start.AddDays(7), true}, {start.AddDays(7).AddSeconds(1), false}};
  for (const auto& c : cases) EXPECT_EQ(First().CanBeRewarded(c.now), c.isOpen) << c.now.ToString();
  EXPECT_EQ(missions.ResetAt(), start.AddDays(7));
}

TEST_F(GuildWeeklyMissionsTest, RewardsOfOtherGuildOrWeekDoNotCount) {
  Update(R"(list { mission_group_id: 1 day_monday: MONDAY progress: 10 }
            reward { list { guild_id: 8 day_monday: MONDAY mission_id: 11 }
                     list { guild_id: 7 day_monday: LATER mission_id: 11 } })");
  EXPECT_EQ(First().CurrentLevel().id, 11u);
}

TEST_F(GuildWeeklyMissionsTest, MissionIsUpdatedWithinWeek) {
  Update(
      "list { mission_group_id: 1 day_monday: MONDAY progress: 3 } list { mission_group_id: 99 day_monday: MONDAY }");
  Update("list { mission_group_id: 1 day_monday: MONDAY progress: 8 }");
  ASSERT_EQ(missions.All().size(), 1u);
  EXPECT_EQ(First().progress, 8u);
  Update("list { mission_group_id: 1 day_monday: LATER progress: 1 }");
  EXPECT_EQ(missions.All().size(), 2u);
  EXPECT_EQ(missions.ResetAt(), start.AddDays(7)) << "the week that ends first";
}

TEST_F(GuildWeeklyMissionsTest, PlayerWithoutGuildHasNone) {
  Update("list { mission_group_id: 1 day_monday: MONDAY }", 0);
  EXPECT_TRUE(missions.All().empty());
  EXPECT_EQ(missions.ResetAt(), std::nullopt);
}

}  // namespace
}  // namespace guild
