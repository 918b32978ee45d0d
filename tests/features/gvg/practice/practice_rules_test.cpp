#include "app/context/guild_context.h"
#include "features/gvg/practice/rules/practice_info.h"
#include "features/gvg/practice/rules/practice_rewards.h"
#include "features/gvg/practice/rules/training_conditions.h"
#include "features/gvg/practice/rules/training_schedule.h"
#include "features/gvg/practice/rules/training_status.h"
#include "support/player_data.h"

namespace gvg {
namespace {

using app::AppDateTime;
using engine::DateTime;
using support::Constant;
using Status = TrainingStatus;

std::string Hex(DateTime date) { return AppDateTime::GetUtcHexText(date); }

struct PracticeRules : support::PlayerDataTest {
  void Rows(const std::string& rows, const std::string& more = "") {
    Master(rows + more + Constant("gvg_matching_valid_minutes", "30") +
           Constant("gvg_practice_entry_available_phase", "5") + Constant("gvg_practice_penalty_limit_minutes", "60") +
           Constant("gvg_practice_matching_limit_minutes", "30") + Constant("gvg_reserve_wait_limit_minutes", "20") +
           Constant("gvg_practice_required_guild_lv", "3"));
  }
  static std::string Row(int day, int start, int end) {
    return engine::Format(
        "gvg_practice_schedule {{ gvg_id: 2 day: {0} start_time: {1} end_time: {2} "
        "open_date: '0' close_date: 'F665BA70' }} ",
        day, start, end);
  }
};

// 2 June 2025 is a Monday.
TEST_F(PracticeRules, WindowContinuesAfterMidnight) {
  const struct {
    std::string rows;
    DateTime now;
    bool isOpen;
  } cases[] = {
      {Row(1, 20, 24) + Row(2, 0, 2), {2025, 6, 3, 0, 59}, true},
      {Row(1, 20, 24) + Row(2, 0, 2), {2025, 6, 3, 1}, false},  // an hour before the end
      {Row(1, 20, 24) + Row(2, 0, 2), {2025, 6, 2, 19, 59}, false},
      {Row(1, 20, 24) + Row(2, 0, 2), {2025, 6, 2, 23, 30}, true},
      {Row(6, 20, 24) + Row(0, 0, 2), {2025, 6, 8, 0, 30}, true},  // Sunday belongs to Saturday
      {Row(0, 0, 2) + Row(6, 20, 24), {2025, 6, 7, 23, 30}, true},
      {Row(3, 10, 12) + Row(3, 15, 17), {2025, 6, 4, 11, 30}, true},
      {Row(3, 10, 12) + Row(3, 15, 17), {2025, 6, 4, 13}, false},
      {Row(3, 10, 12) + Row(3, 15, 17), {2025, 6, 4, 16, 30}, false},
  };
  for (const auto& c : cases) {
    Rows(c.rows, Constant("gvg_practice_reception_deadline_minutes", "60"));
    EXPECT_EQ(GvGTrainingSchedule(2).IsEnableApply(c.now), c.isOpen) << c.now.ToString();
  }
}

TEST_F(PracticeRules, StatusIsFirstThatApplies) {
  Rows(Row(3, 10, 20), Constant("gvg_practice_reception_deadline_minutes", "0"));
  const DateTime now(2025, 6, 4, 12);
  const auto at = [&](int minutes) { return "'" + Hex(now.AddMinutes(minutes)) + "' "; };
  const std::string guilds = "guild1_info { guild_id: 8 } guild2_info { guild_id: 7 } ";
  const auto battleIn = [&](int minutes) {
    return guilds + "gvg_practice_battle { status: 1 match_time: 15 start_battle_date: " + at(minutes) + "} ";
  };
  const auto entry = [&](const std::string& more) {
    return "gvg_practice_matching { guild_id: 7 gvg_id: 2 entry_at: " + at(-10) + more + "} ";
  };
  const auto penalty = [&](int type, int since) {
    return "gvg_practice_penalty_type: " + std::to_string(type) + " gvg_practice_limit_at: " + at(since);
  };
  const struct {
    int level;
    std::string info, guild;
    Status status;
  } cases[] = {
      {2, "", "", Status::NotEnoughGuildLevel},
      {3, "", "", Status::EnableApply},
      {3, "waiting_minutes: 25 waiting_minutes: 20 ", "", Status::FullyBooked},
      {3, "stop_schedule { from_date: " + at(0) + "to_date: " + at(0) + "} " + battleIn(1), "",
       Status::DuringSuspension},
      {3, battleIn(6), "", Status::BattleReady},
      {3, battleIn(5), "", Status::BattleEnterOpen},
      {3, battleIn(0), "", Status::BattleEnterOpen},
      {3, battleIn(-1), "", Status::InBattle},
      {3, battleIn(-15), "", Status::InBattle},
      {3, battleIn(-16), "", Status::EnableApply},
      {3, entry("is_room_owner: 1 "), "", Status::WaitMatchingRoom},
      {3, entry(""), "", Status::WaitMatchingRandom},
      {3, entry("matching_at: " + at(-5)), "", Status::EnableApply},
      {3, entry("status: 1 "), "", Status::BattleReady},
      {3, entry(""), penalty(0, -10), Status::EnableApply},  // as old as the last battle's end
      {3, battleIn(-1), penalty(2, -30), Status::PenaltyInterval},
      {3, entry("status: 91 "), penalty(1, -5), Status::Interval},
      {3, entry("status: 91 "), penalty(1, -31), Status::EnableApply},
      {3, entry("") + battleIn(6), penalty(1, -20), Status::BattleReady},
  };
  for (const auto& c : cases) {
    app::GuildContext::Instance().Update(std::make_shared<proto::GuildDetail>(
        Record<proto::GuildDetail>("lv: " + std::to_string(c.level) + " guild { id: 7 " + c.guild + "}")));
    const auto reply = Record<proto::GvgPracticeInfo>(c.info);
    const GvgPracticeInfo info(reply, app::GuildContext::Instance().GuildDetail()->guild(), 7);
    GvGTrainingSchedule schedule(2);
    schedule.UpdateSchedule(reply);
    EXPECT_EQ(StatusOf(&info, schedule, now), c.status) << c.info << c.guild;
  }
}

TEST_F(PracticeRules, OnlyWaitingRoomsAreOpen) {
  Rows("");
  const DateTime now(2025, 6, 4, 12);
  std::string rooms;
  for (const auto& [minutes, status] : {std::pair(30, 0), {31, 0}, {5, 1}, {-1, 0}}) {
    rooms += engine::Format("gvg_practice_nominate_list {{ gvg_practice_matching {{ status: {0} entry_at: '{1}' }} }} ",
                            status, Hex(now.AddMinutes(-minutes)));
  }
  const GvgPracticeInfo info(Record<proto::GvgPracticeInfo>(rooms), {}, 7);
  EXPECT_EQ(info.OpenRooms(now).size(), 1u);
}

TEST_F(PracticeRules, FilterMatchesNamePrefixAndConditions) {
  const auto room = Record<proto::GvgPracticeNominate>(
      "guild_info { name: 'abc' } gvg_practice_matching { match_time: 15 member_limit: 10 power: 0 }");
  const struct {
    GvGTrainingFilter filter;
    bool accepts;
  } cases[] = {{{}, true},
               {{"ab"}, true},
               {{"bc"}, false},
               {{"AB"}, false},
               {{"", {15, 10, 0}}, true},
               {{"", {30, -1, -1}}, false},
               {{"", {-1, -1, 100000}}, false}};
  for (const auto& c : cases) EXPECT_EQ(c.filter.Accepts(room), c.accepts) << c.filter.name;
}

TEST_F(PracticeRules, WarConditionsAreDefaultIfOffered) {
  Rows(
      "gvg { id: 1 type: 1 battle_period_minutes: 30 } gvg_battle_field { id: 1 gvg_id: 1 battle_field_contents_id: 1 "
      "} "
      "gvg_battle_field_contents { id: 1 max_admission_member_num: 25 } ");
  const auto info = Record<proto::GvgPracticeInfo>(
      "match_time_list { ID: '60' } match_time_list { ID: '30' } match_time_list { ID: '15' } "
      "member_limit_list { ID: '20' } member_limit_list { ID: '10' } power_list { ID: '500000' } power_list { ID: '0' "
      "}");
  EXPECT_EQ(DefaultConditions(info), (TrainingConditions{30, 10, 0}));
}

TEST_F(PracticeRules, RewardsAreLimitedPerDay) {
  Rows("", Constant("gvg_practice_reward_limit", "2"));
  support::Merge(support::Set("player", "id: 7") +
                 support::Add("gvg_practice_reward", 7, "player_id: 7 count: 3 day: '2025/06/04 00:00:00'"));
  EXPECT_EQ(PracticeRewardsLeft(stored, {2025, 6, 4, 12}), 0u);
  EXPECT_EQ(PracticeRewardsLeft(stored, {2025, 6, 5, 3}), 0u);
  EXPECT_EQ(PracticeRewardsLeft(stored, {2025, 6, 5, 5}), 2u);
}

}  // namespace
}  // namespace gvg
