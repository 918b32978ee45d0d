#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "features/guild/gve/rules/gve_announcements.h"
#include "features/guild/gve/rules/gve_entry.h"
#include "features/guild/gve/rules/gve_power_balance.h"
#include "features/guild/gve/rules/gve_pt_boosts.h"
#include "features/guild/gve/rules/gve_round_rewards.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"
#include "support/player_data.h"

namespace guild {
namespace {

using engine::DateTime;
using testing::ElementsAre;
using testing::IsEmpty;

// Two rounds, on 10 and 11 June from 19:00 to 21:00. The player's guild is 7.
struct GvETop : support::PlayerDataTest {
  GvETop() {
    Master(R"(
      gve { id: 1 open_date: '2025/06/08 00:00:00' start_date: '2025/06/10 00:00:00' close_date: '2025/06/14 00:00:00'
            round_start_time: '19:00:00' round_end_time: '21:00:00' total_round: 2 contents_id: 3 }
      gve_round_reward { gve_id: 1 type: 1 round: 1 result: 1 seq: 3 threshold_ep_individual: 500 }
      gve_round_reward { gve_id: 1 type: 1 round: 1 result: 1 seq: 1 }
      gve_round_reward { gve_id: 1 type: 1 round: 1 result: 1 seq: 2 threshold_ep_individual: 100 threshold_ep_guild: 900 }
      gve_round_reward { gve_id: 1 type: 2 round: 1 result: 1 seq: 4 }
      gve_round_reward { gve_id: 1 type: 9 round: 1 result: 1 seq: 5 }
      gve_round_reward { gve_id: 1 type: 1 round: 1 result: 2 seq: 1 threshold_ep_guild: 5000 }
      gve_round_reward { gve_id: 1 type: 1 round: 2 result: 1 seq: 1 }
      area { id: 1 contents_id: 3 }
      boost { id: 4 source_type: 2 source_main: 250 } boost { id: 5 source_type: 2 source_main: 251 }
      boost { id: 6 source_type: 3 source_main: 250 })");
    support::Merge(support::Set("guild_info", "guild_id: 7"));
  }

  void UpdateAt(DateTime now, const std::string& response) {
    app::AppDateTime::SyncServerTime(now);
    schedule.SetGvETopResponse(std::make_shared<proto::GveTopResponse>(Record<proto::GveTopResponse>(response)));
    schedule.Update();
  }

  GvESchedule schedule;
};

TEST_F(GvETop, EntryAndHeaderFollowSchedule) {
  const std::string entered = "gve { gve_id: 1 }", paired = entered + " gve_round { round: 1 }";
  const struct {
    DateTime now;
    std::string response;
    GvEEntry entry;
    GvEHeader header;
    bool canFight;
  } cases[] = {
      {{2025, 6, 1}, "", GvEEntry::None, GvEHeader::Preparation, false},
      {{2025, 6, 1}, entered, GvEEntry::None, GvEHeader::None, false},
      {{2025, 6, 9}, "", GvEEntry::Open, GvEHeader::Preparation, false},
      {{2025, 6, 9}, entered, GvEEntry::Entered, GvEHeader::Preparation, false},
      {{2025, 6, 10, 12}, entered, GvEEntry::None, GvEHeader::Battle, false},
      {{2025, 6, 10, 20}, "", GvEEntry::NotEntered, GvEHeader::Preparation, false},
      {{2025, 6, 10, 20}, entered, GvEEntry::None, GvEHeader::Preparation, false},  // founded today
      {{2025, 6, 10, 23}, entered, GvEEntry::None, GvEHeader::Preparation, false},
      {{2025, 6, 11, 20}, entered, GvEEntry::Ended, GvEHeader::Preparation, false},  // on the last day
      {{2025, 6, 10, 20}, paired, GvEEntry::None, GvEHeader::Battle, true},
      {{2025, 6, 12, 20}, "", GvEEntry::Ended, GvEHeader::EndResult, false},
      {{2025, 6, 12, 20}, entered, GvEEntry::Ended, GvEHeader::EndResult, false},
  };
  for (const auto& c : cases) {
    schedule = {};
    UpdateAt(c.now, c.response);
    EXPECT_EQ(GvEEntryOf(schedule), c.entry) << c.now.ToString() << " " << c.response;
    EXPECT_EQ(GvEHeaderOf(schedule), c.header) << c.now.ToString() << " " << c.response;
    EXPECT_EQ(CanFightInGvE(schedule), c.canFight) << c.now.ToString() << " " << c.response;
  }
}

TEST_F(GvETop, EachResultAndAssaultOrderIsAnnouncedOnce) {
  LoadSaveData();
  using enum GvEAnnouncement;
  const std::string first = "prev_gve_round { round: 1 is_result: 1 winner_guild_id: 7 }";
  const auto second = [](const std::string& own, const std::string& rival) {
    return engine::Format(
        "gve_round {{ round: 2 guild1_id: 7 guild1_assult_bust_expired_at: '{0}' guild2_id: 9 "
        "guild2_assult_bust_expired_at: '{1}' }} rival_guild {{ guild_id: 9 }}",
        own, rival);
  };
  UpdateAt({2025, 6, 11, 12}, first + second("2025/06/11 20:30:00", ""));
  EXPECT_THAT(TakeGvEAnnouncements(schedule), ElementsAre(ResultVictory)) << "no round is fought yet";
  UpdateAt({2025, 6, 11, 20}, first + second("2025/06/11 20:30:00", "2025/06/11 20:10:00"));
  EXPECT_THAT(TakeGvEAnnouncements(schedule), ElementsAre(AssultOrderAlly, AssultOrderEnemy));
  EXPECT_THAT(TakeGvEAnnouncements(schedule), IsEmpty());
  UpdateAt({2025, 6, 11, 20, 40}, first + second("2025/06/11 20:30:00", "2025/06/11 21:00:00"));
  EXPECT_THAT(TakeGvEAnnouncements(schedule), ElementsAre(AssultOrderEnemy)) << "they called again";
  UpdateAt({2025, 6, 12, 8}, "gve_round { round: 2 is_result: 1 }");
  EXPECT_THAT(TakeGvEAnnouncements(schedule), ElementsAre(ResultLose)) << "nobody won";

  app::SaveData::Instance().SetData(app::SaveDataKey::GvEShowResult, std::string("?"));
  EXPECT_THAT(TakeGvEAnnouncements(schedule), ElementsAre(ResultLose)) << "what can't be read wasn't shown";
}

TEST_F(GvETop, HighestReachedRewardIsMarked) {
  const auto rewards = [](const std::string& guild, const std::string& round, int ep) {
    return GvETopResultReward::Of(Record<proto::GveTopResponse>(
        engine::Format("gve {{ gve_id: 1 guild_id: 7 {0} }} gve_round {{ round: 1 guild1_id: 9 guild2_id: 7 {1} }} "
                       "gve_member {{ ep: {2} }}",
                       guild, round, ep)));
  };
  const auto active = [](const auto& nodes) {
    std::vector<uint32_t> sequences;
    for (const auto& node : nodes)
      if (node.isActiveFrame) sequences.push_back(node.roundReward->seq());
    return sequences;
  };
  auto shown = rewards("", "guild2_ep: 900", 100);
  EXPECT_EQ(shown.win.size(), 3u) << "without a streak";
  EXPECT_THAT(active(shown.win), ElementsAre(2));
  EXPECT_THAT(active(shown.lose), ElementsAre(1)) << "the first, as none is reached";
  EXPECT_FALSE(shown.win[1].isReceived);
  EXPECT_THAT(active(rewards("", "guild2_ep: 899", 100).win), ElementsAre(1));

  shown = rewards("continuous_win: 1", "guild2_ep: 900 is_result: 1 winner_guild_id: 7", 100);
  EXPECT_THAT(active(shown.win), ElementsAre(4));
  EXPECT_TRUE(shown.win[1].isReceived);
  EXPECT_FALSE(shown.win[2].isReceived) << "not reached";
  EXPECT_FALSE(shown.lose[0].isReceived);
}

TEST_F(GvETop, OnlyRunningPointBoostsAreListed) {
  app::AppDateTime::SyncServerTime({2025, 6, 10, 20});
  for (const int id : {4, 5, 6}) {
    support::Merge(
        support::Add("boost", uint64_t(id), engine::Format("boost_id: {0} expired_at: '2025/06/10 20:30:00'", id)));
  }
  const auto running = RunningGvEPtBoosts();
  ASSERT_EQ(running.size(), 1u);
  EXPECT_EQ(running[0].expiredAt, DateTime(2025, 6, 10, 20, 30));
  app::AppDateTime::SyncServerTime({2025, 6, 10, 20, 30, 1});
  EXPECT_THAT(RunningGvEPtBoosts(), IsEmpty());
}

TEST(PowerBalance, IsLeadRelativeToAverage) {
  const struct {
    uint64_t own, rival;
    float balance;
  } cases[] = {{0, 0, 0}, {50, 50, 0}, {300, 100, 0.5f}, {100, 300, -0.5f}, {1, 0, 1}, {0, 3, -1}, {7, 0, 1}};
  for (const auto& c : cases) EXPECT_FLOAT_EQ(PowerBalance(c.own, c.rival), c.balance) << c.own << " " << c.rival;
}

}  // namespace
}  // namespace guild
