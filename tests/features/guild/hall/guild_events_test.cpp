#include "features/guild/hall/top/guild_events.h"

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "engine/text/localization.h"
#include "features/guild/hall/rules/guild_badge.h"
#include "features/guild/hall/rules/guild_history.h"
#include "proto/guild.pb.h"
#include "support/master.h"

namespace guild {
namespace {

using engine::DateTime;

// 2024/01/10 is a Wednesday.
DateTime At(int day, int hour, int minute = 0) { return {2024, 1, day, hour, minute, 0}; }
engine::TextTable Texts() {
  return {{"Guild/LabelCountdownToEndOfBidding", "Bidding ends in {0}"},
          {"Guild/LabelCountdownToTheStartOfTheSimulation", "Begins in {0}"},
          {"GvE/GveInPeriodLabel", "Under way"},
          {"Guild/RaidEndsIn", "Ends in {0}"},
          {"Guild/GvGTrainingMessageMatching", "Looking for a match: {0}"},
          {"Guild/GvGTrainingMessageDecideMatch", "Match at {0}"},
          {"Guild/GvGTrainingMessageCancellation", "Cancelled"},
          {"Dungeon/GuildBossSize_Medium", "medium"}};
}
std::string Date(DateTime time) { return app::AppDateTime::GetUtcHexText(time); }

TEST(GuildEvents, AnnounceWarOfThisWeek) {
  const engine::TextsInTest texts(Texts());
  const support::MasterInTest master(
      "gvg { id: 1 gvg_bid_id: 1 start_battle_day: 6 start_battle_time: '21:00' battle_period_minutes: 30 }"
      "gvg_bid { id: 1 start_bid_day: 3 start_bid_time: '12:00' bid_period_minutes: 480 }"
      "constant { key: 'gvg_entry_available_phase' value: '10' }");
  const struct {
    const char* detail;
    DateTime now;
    const char* text;
  } cases[] = {{"gvg_battle_field {}", At(10, 14, 59), ""},
               {"gvg_battle_field {}", At(10, 15), "Bidding ends in 05:00:00"},
               {"", At(10, 15), ""},
               {"gvg_battle_field {}", At(13, 20, 45), ""},
               {"gvg_battle_field { battle_field_id: 4 }", At(13, 20, 45), "Begins in 00:15:00"},
               {"gvg_battle_field { battle_field_id: 4 }", At(13, 21, 1), "Under way"},
               {"gvg_battle_field { battle_field_id: 4 }", At(13, 21, 31), ""}};
  for (const auto& c : cases)
    EXPECT_EQ(TextOf(GuildEvent::War, Record<proto::GuildDetail>(c.detail), c.now), c.text)
        << c.now.ToString("dd HH:mm");
}

TEST(GuildEvents, ShowRaidsAndPracticeMatches) {
  const engine::TextsInTest texts(Texts());
  const support::MasterInTest master(
      "gvg { id: 2 type: 2 } constant { key: 'gvg_matching_valid_minutes' value: '30' }");
  const DateTime now = At(10, 12);
  const struct {
    GuildEvent event;
    std::string detail, text;
  } cases[] = {
      {GuildEvent::DungeonRaid, "guild_dungeon_raid_end_at: '" + Date(At(11, 13, 2)) + "'", "Ends in 25:02:00"},
      {GuildEvent::DungeonRaid, "guild_dungeon_raid_end_at: '" + Date(now) + "'", ""},
      {GuildEvent::HolyBeastRaid, "", ""},
      {GuildEvent::Practice, "gvg_practice_matching { gvg_id: 2 entry_at: '" + Date(At(10, 11, 50)) + "' }",
       "Looking for a match: 20:00"},
      {GuildEvent::Practice, "gvg_practice_matching { gvg_id: 2 entry_at: '" + Date(At(10, 11, 20)) + "' }", ""},
      {GuildEvent::Practice, "gvg_practice_battle { gvg_id: 2 start_battle_date: '" + Date(At(10, 12, 30)) + "' }",
       "Match at 12:30"},
      {GuildEvent::Practice,
       "gvg_practice_battle { gvg_id: 2 status: 9 start_battle_date: '" + Date(At(10, 11, 45)) + "' match_time: 20 }",
       "Cancelled"},
      {GuildEvent::Practice,
       "gvg_practice_battle { gvg_id: 2 status: 9 start_battle_date: '" + Date(At(10, 11, 30)) + "' match_time: 20 }",
       ""}};
  for (const auto& c : cases) EXPECT_EQ(TextOf(c.event, Record<proto::GuildDetail>(c.detail), now), c.text) << c.detail;
}

TEST(GuildHistory, EntriesBecomeSentencesByCategory) {
  const engine::TextsInTest texts(Texts());
  const support::MasterInTest master(
      "guild_history { id: 2 category: 3 text_description: 1 } guild_history { id: 4 category: 1 text_description: 2 }"
      "text_lang { id: 1 text: '{1} has cleared {0}' } text_lang { id: 2 text: '{0} gave {1}: {2}' }"
      "text_lang { id: 3 text: 'Salt mine' } text_lang { id: 31001 text: 'Easy' } stage { id: 7 text_name: 3 "
      "difficulty: 1 }"
      "stage { id: 8 text_name: 3 difficulty: 1 previous_stage_id: 7 }");
  auto lines = HistoryLines(Record<proto::GuildHistoryList>(
      "histories { master_id: 2 dungeon_stage_id: 8 }"
      "histories { master_id: 4 player_name_1: 'Noor' donation_type: 1 count: 50000 } histories { master_id: 99 }"));
  ASSERT_EQ(lines[HistoryCategory::All].size(), 2u);
  EXPECT_EQ(lines[HistoryCategory::Activity][0].text, "- has cleared Salt mine(Easy) medium");
  EXPECT_THAT(lines[HistoryCategory::Donation][0].text, testing::EndsWith(": 50,000"));
}

TEST(GuildBadge, CastleIsNotInMenuBadge) {
  const support::MasterInTest master("");
  GuildBadge badge;
  badge.Update(Record<proto::GuildDetail>("facility_badge: 1"), 0);
  EXPECT_FALSE(badge.IsMenuAny());
  EXPECT_TRUE(badge.IsAny());
  badge.Update(Record<proto::GuildDetail>("member_badge: 1"), 0);
  EXPECT_TRUE(badge.IsMenuAny());
}

TEST(GuildBadge, MissionFlagStaysWithoutMissionsInReply) {
  const support::MasterInTest master("guild_personal_mission { id: 1 lv: 2 } guild_shared_mission {}");
  GuildBadge badge;
  badge.Update(Record<proto::GuildDetail>("personalMissionList {} sharedMissionList {}"), 1);
  EXPECT_FALSE(badge.isMission);
  badge.Update(Record<proto::GuildDetail>("personalMissionList {} sharedMissionList {}"), 2);
  EXPECT_TRUE(badge.isMission) << "one can be accepted";
  badge.Update(proto::GuildDetail(), 2);
  EXPECT_TRUE(badge.isMission);
}

}  // namespace
}  // namespace guild
