#include "app/clock/game_day.h"
#include "app/save_data/save_data.h"
#include "features/goals/missions/requests/mission.h"
#include "features/goals/missions/rules/guild_mission_data.h"
#include "features/goals/missions/rules/mission_kinds.h"
#include "features/goals/missions/rules/mission_notify_manager.h"
#include "features/goals/missions/rules/mission_sort.h"
#include "proto/guild_contents.pb.h"
#include "support/player_data.h"

namespace goals {
namespace {

using app::AppDateTime;
using engine::DateTime;
using support::Add;
using support::Merge;
using testing::ElementsAre;

// January 2024 begins on a Monday.
DateTime January(int day, int hour = 12, int minute = 0) { return DateTime(2024, 1, day, hour, minute, 0); }
std::string Quoted(DateTime time) { return "'" + AppDateTime::GetUtcHexText(time) + "'"; }

struct MissionRules : support::PlayerDataTest {
  MissionRules() {
    AppDateTime::SyncServerTime(January(10));
    Merge(support::Set("player", "id: 7"));
  }
  void Rows(const std::string& rows) {
    Master("condition_category { id: 1 condition_type_id: 102 } condition_category { id: 2 condition_type_id: 918 }" +
           rows);
  }
  static std::string Counter(int total, DateTime updated) {
    return engine::Format("progress: {0} daily_progress: 3 weekly_progress: 4 last_update: {1}", total,
                          Quoted(updated));
  }
  static void SetWins(int total) {
    Merge(Add("condition_progress", MissionUserService::KeyOf(102, 0), Counter(total, AppDateTime::Now())));
  }
  static std::vector<uint32_t> Ids(const MissionList& list) {
    std::vector<uint32_t> ids;
    for (const auto& each : list) ids.push_back(each ? each->GetMasterID() : 0);
    return ids;
  }
  Mission mission;
};

TEST_F(MissionRules, ProgressCountsOnlyInItsPeriod) {
  using enum MissionTermType;
  Rows("");
  const ProgressParameter sinceOpening{false, false, January(8)}, resetsDaily{true, true, January(8)};
  const struct {
    const char* what;
    MissionGoal goal;
    int total;
    DateTime updated;
    uint32_t progress;
    bool isReached;
  } cases[] = {
      {"today from 04:00", {1, 3, Day}, 9, January(10, 4), 3, true},
      {"03:59 is yesterday", {1, 3, Day}, 9, January(10, 3, 59), 0, false},
      {"this week", {1, 5, Weekly, 1}, 9, January(8, 4), 3, false},
      {"last week", {1, 5, Weekly}, 9, January(8, 3, 59), 0, false},
      {"capped", {1, 5, Default, 2}, 12, January(1), 5, true},
      {"below the start", {1, 5, Default, 20}, 12, January(1), 0, false},
      {"before the event", {1, 5, Default, 0, sinceOpening}, 9, January(7), 0, false},
      {"at its opening", {1, 5, Default, 0, sinceOpening}, 9, January(8), 5, true},
      {"reset overnight", {1, 5, Default, 0, resetsDaily}, 9, January(9), 0, false},
      {"no best time", {2, 60}, 0, January(1), 0, false},
      {"exactly in time", {2, 60}, 60, January(1), 60, true},
      {"too slow", {2, 60}, 75, January(1), 75, false},
  };
  for (const auto& c : cases) {
    const uint32_t progress =
        c.goal.Progress(Record<pmisc::ConditionProgress>(Counter(c.total, c.updated)), January(10));
    EXPECT_EQ(progress, c.progress) << c.what;
    EXPECT_EQ(c.goal.IsReachedBy(progress), c.isReached) << c.what;
  }
}

TEST_F(MissionRules, OnlyTodaysDailyRewardsCountAsReceived) {
  Rows(R"(daily_mission { id: 1 condition_category_id: 1 type_value: 1 point: 20 }
          daily_mission { id: 2 condition_category_id: 1 type_value: 9 point: 20 }
          daily_mission { id: 3 condition_category_id: 1 type_value: 2 point: 20 }
          daily_mission_reward { id: 1 point: 20 } daily_mission_reward { id: 2 point: 21 })");
  SetWins(3);
  Merge(Add("daily_mission", 1, "complete: 1 day: " + Quoted(January(10, 0))) +
        Add("daily_mission", 3, "complete: 1 day: " + Quoted(January(9, 0))) +
        Add("daily_mission_reward", 1, "day: " + Quoted(January(9, 0))));
  EXPECT_THAT(Ids(mission.List(MissionType::Daily)), ElementsAre(3, 2, 1));
  EXPECT_EQ(mission.CountUnreceived(MissionType::Daily), 2);  // mission 3 and the first threshold

  Merge(Add("daily_mission_reward", 1, "day: " + Quoted(January(10, 0))));
  EXPECT_EQ(mission.CountUnreceived(MissionType::Daily), 1);
}

TEST_F(MissionRules, EventChainAdvancesOneStepPerDay) {
  Rows("event_mission_group { id: 1 open_date: " + Quoted(January(10, 5)) + " close_date: " + Quoted(January(20)) +
       R"( }
      event_mission { id: 1 event_mission_group_id: 1 condition_category_id: 1 type_value: 1 point: 10 }
      event_mission { id: 2 event_mission_group_id: 1 condition_category_id: 1 type_value: 1 point: 5 preview_mission_id: 1 }
      event_mission { id: 3 event_mission_group_id: 1 condition_category_id: 1 type_value: 1 point: 1 preview_mission_id: 2 })");
  Merge(Add("event_mission", 1, "mission_id: 1 complete: 1") + Add("event_mission", 2, "mission_id: 2 complete: 1"));
  const struct {
    DateTime now;
    uint32_t step, points;
  } cases[] = {{January(11, 3, 59), 1, 10}, {January(11, 4), 2, 15}, {January(19), 3, 15}};
  for (const auto& c : cases) {
    AppDateTime::SyncServerTime(c.now);
    const auto list = mission.List(MissionType::Event, 1);
    ASSERT_THAT(Ids(list), ElementsAre(c.step));
    EXPECT_EQ(list[0]->GetMissionCount(), c.points);
    EXPECT_EQ(EventMissionPage::Of(static_cast<const EventMissionData&>(*list[0]).Master()).page, c.step);
  }
  AppDateTime::SyncServerTime(January(21));
  EXPECT_TRUE(mission.List(MissionType::Event, 1).empty());
}

// The hub reads the group when it starts.
TEST_F(MissionRules, UnknownImportantGroupIsIgnored) {
  Rows("important_mission_group { id: 1 }");
  Merge(Add("important_mission_group", 1, "group_id: 999"));
  EXPECT_FALSE(FindImportantGroupInProgress());
  EXPECT_TRUE(mission.List(MissionType::Important).empty());
}

TEST_F(MissionRules, FinishedSeasonPassHasNoBadge) {
  Rows("season_pass { id: 1 open_date: " + Quoted(January(1)) + " close_date: " + Quoted(January(30)) + R"( }
      season_pass_level { season_pass_id: 1 level: 2 }
      season_pass_weekly_mission { id: 1 season_pass_id: 1 condition_category_id: 1 type_value: 2 })");
  Merge(Add("season_pass_weekly_mission", 1, "season_pass_weekly_mission_id: 1 start_progress: 4"));
  SetWins(5);
  EXPECT_FALSE(mission.IsUnreceivedSeasonPass());
  SetWins(6);
  EXPECT_TRUE(mission.IsUnreceivedSeasonPass());
  Merge(Add("season_pass", 1, "season_pass_id: 1 is_purchsed_premium: 1 received_normal_level: 2"));
  EXPECT_FALSE(mission.IsUnreceivedSeasonPass());
}

TEST_F(MissionRules, SharedMissionsKeepTheirSlots) {
  std::string rows;
  for (int id = 1; id <= 6; ++id)
    rows +=
        engine::Format("guild_shared_mission {{ id: {0} condition_category_id: 1 type_value: 9 lv: {1} }}", id, id / 6);
  Rows(rows);
  SetWins(9);
  const auto held = [](int id, int player, int monday = 8) {
    return engine::Format("list {{ mission_id: {0} player_id: {1} day_monday: {2} }}", id, player,
                          Quoted(January(monday, 0)));
  };
  const auto build = [](const std::string& records) {
    return BuildGuildSharedList(Record<proto::GuildSharedMissionResult>("list {" + records + "}"), {.guildId = 1});
  };

  auto list = build(held(1, 7) + held(2, 8) + held(3, 7, 1) + held(4, 7));
  EXPECT_THAT(Ids(list), ElementsAre(2, 1, 4, 3, 5));
  EXPECT_EQ(list[0]->GetCurrentValue(), 0u);  // accepted by another member
  EXPECT_EQ(list[1]->GetCurrentValue(), 4u);
  EXPECT_TRUE(list[3]->CanAccept());  // the record is from last week
  EXPECT_THAT(Ids(MissionSort::SlotsOf(list)), ElementsAre(1, 4, 0));
  EXPECT_THAT(Ids(MissionSort::SlotsOf(build(held(4, 7)))), ElementsAre(0, 4, 0));

  list = build(held(3, 7) + held(4, 7) + held(5, 7));
  EXPECT_THAT(Ids(MissionSort::SlotsOf(list)), ElementsAre(3, 4, 5));
  EXPECT_FALSE(list.back()->CanAccept());
}

TEST_F(MissionRules, NoticesAreRememberedPerPlayerAndPeriod) {
  using enum MissionType;
  app::SaveData::Instance().SetData(app::SaveDataKey::MissionNotifyManager, std::optional<std::string>("{damaged"));
  MissionNotifyManager record(7);
  for (const auto type : {Daily, GuildShared, Important}) record.AddNotifiedMission(type, 5, 1);
  record.Save();
  EXPECT_FALSE(MissionNotifyManager(8).IsNotified(Daily, 5));
  MissionNotifyManager(8).Save();

  const auto keptOn = [](DateTime now) {
    AppDateTime::SyncServerTime(now);
    const MissionNotifyManager loaded(7);
    return std::vector{loaded.IsNotified(Daily, 5), loaded.IsNotified(GuildShared, 5), loaded.IsNotified(Important, 5)};
  };
  EXPECT_THAT(keptOn(January(11, 3)), ElementsAre(true, true, true));
  EXPECT_THAT(keptOn(January(15, 3)), ElementsAre(false, true, true));
  EXPECT_THAT(keptOn(January(15, 4)), ElementsAre(false, false, true));

  record.AddNotifiedMission(Important, 6, 2);
  EXPECT_FALSE(record.IsNotified(Important, 5));
  EXPECT_TRUE(record.IsNotified(Important, 6));
}

}  // namespace
}  // namespace goals
