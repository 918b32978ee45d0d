#include "features/guild/gve/rules/gve_schedule.h"

#include "app/clock/app_date_time.h"
#include "features/guild/gve/rules/gve_guild_info.h"
#include "proto/gvg.pb.h"
#include "support/player_data.h"

namespace guild {
namespace {

using engine::DateTime;

// Two rounds, on 10 and 11 June from 19:00 to 21:00. The player's guild is 7.
struct GvEScheduleTest : support::PlayerDataTest {
  GvEScheduleTest() {
    Master(R"(
      gve { id: 1 open_date: '2025/06/08 00:00:00' start_date: '2025/06/10 00:00:00' close_date: '2025/06/14 00:00:00'
            round_start_time: '19:00:00' round_end_time: '21:00:00' total_round: 2 contents_id: 3 }
      area { id: 1 contents_id: 3 playable_time_group_id: 1 }
      playable_time { group_id: 1 start_time: '10:00:00' end_time: '12:00:00' }
      playable_time { group_id: 1 start_time: '18:00:00' end_time: '20:00:00' })");
    support::Merge(support::Set("guild_info", "guild_id: 7 guild_name: 'Lamplighters'"));
  }

  void UpdateAt(DateTime now, const std::string& response = "") {
    app::AppDateTime::SyncServerTime(now);
    schedule.SetGvETopResponse(std::make_shared<proto::GveTopResponse>(Record<proto::GveTopResponse>(response)));
    schedule.Update();
  }

  GvESchedule schedule;
};

TEST_F(GvEScheduleTest, StatusFollowsClockAndReply) {
  const std::string paired = "gve_round { round: 1 guild1_id: 9 guild2_id: 7 } rival_guild { guild_id: 9 }";
  const struct {
    DateTime now;
    std::string response;
    GvEStatus status;
  } cases[] = {
      {{2025, 6, 7}, "", GvEStatus::None},
      {{2025, 6, 9, 20}, "", GvEStatus::Entry},
      {{2025, 6, 10, 9}, "", GvEStatus::Aggregate},
      {{2025, 6, 10, 9}, paired, GvEStatus::Matching},
      {{2025, 6, 10, 9},
       "gve_round { round: 1 guild1_id: 8 guild2_id: 7 } rival_guild { guild_id: 9 }",
       GvEStatus::Aggregate},
      {{2025, 6, 10, 19}, paired, GvEStatus::Battle},
      {{2025, 6, 10, 21}, paired, GvEStatus::Battle},
      {{2025, 6, 10, 21, 0, 1}, paired, GvEStatus::Aggregate},
      {{2025, 6, 10, 9}, "gve_round { round: 2 is_result: 1 }", GvEStatus::Aggregate},
      {{2025, 6, 10, 22}, "gve_round { round: 1 is_result: 1 }", GvEStatus::Result},
      {{2025, 6, 11, 9}, "gve_round { round: 1 is_result: 1 }", GvEStatus::Result},
      {{2025, 6, 12, 18}, "gve_round { round: 2 is_result: 1 }", GvEStatus::Result},
      {{2025, 6, 12, 19}, "", GvEStatus::EndResult},
      {{2025, 6, 14}, "", GvEStatus::None},
  };
  for (const auto& c : cases) {
    UpdateAt(c.now, c.response);
    EXPECT_EQ(schedule.Status(), c.status) << c.now.ToString() << " " << c.response;
  }
}

TEST_F(GvEScheduleTest, ChangesAreEmittedOnceAndCountdownIsRoundedUp) {
  const auto& changes = Collect(schedule.ObserveChangeStatus());
  UpdateAt({2025, 6, 10, 20});
  UpdateAt({2025, 6, 10, 20, 59, 30});
  EXPECT_EQ(changes.size(), 1u);
  EXPECT_EQ(schedule.GetRoundRemainingTime(), "00:01");
  EXPECT_EQ(schedule.GetRoundPeriodDate(), GvESchedule::PeriodText("06/10 19:00", "06/11 21:00"));
  EXPECT_EQ(schedule.GetOneRoundPeriodDate(3).first, "00/00 00:00");
}

TEST_F(GvEScheduleTest, NextRoundStartsTodayOrTomorrow) {
  const std::pair<DateTime, std::optional<DateTime>> cases[] = {{{2025, 6, 7}, std::nullopt},
                                                                {{2025, 6, 8, 20}, DateTime(2025, 6, 10, 19)},
                                                                {{2025, 6, 10, 9}, DateTime(2025, 6, 10, 19)},
                                                                {{2025, 6, 10, 20}, DateTime(2025, 6, 11, 19)},
                                                                {{2025, 6, 11, 20}, std::nullopt}};
  for (const auto& [now, start] : cases) {
    UpdateAt(now);
    EXPECT_EQ(schedule.NextRoundStart(), start) << now.ToString();
  }
}

TEST_F(GvEScheduleTest, NextPartyWindowIsEmptyWhileOneIsOpen) {
  const std::pair<int, const char*> cases[] = {{9, "10:00"}, {11, ""}, {13, "18:00"}, {21, ""}};
  for (const auto& [hour, start] : cases) {
    UpdateAt({2025, 6, 10, hour});
    const auto window = schedule.GetNearOpenMultiPlayableDate();
    EXPECT_EQ(window ? window->GetStartTimeHMString() : "", start) << hour;
  }
}

TEST_F(GvEScheduleTest, OwnGuildMayBeSecondInRound) {
  const auto top = Record<proto::GveTopResponse>(
      "gve_round { guild1_id: 9 guild1_ep: 90 guild1_assult_bust_expired_at: '2099/01/01 00:00:00' guild2_id: 7 "
      "guild2_ep: 70 } "
      "rival_guild { guild_id: 9 }");
  const auto own = GvEGuildInfo::GetSelf(top);
  const auto rival = GvEGuildInfo::GetRival(&top.gve_round(), top.rival_guild());
  EXPECT_EQ(std::tuple(own.name, own.ep, own.isAssultOrder), std::tuple("Lamplighters", 70u, false));
  EXPECT_EQ(std::tuple(rival.guildId, rival.ep, rival.isAssultOrder), std::tuple(9u, 90u, true));
}

}  // namespace
}  // namespace guild
