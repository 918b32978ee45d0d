#include "features/dungeons/arena/rules/dungeon_arena_daily_reward.h"
#include "features/dungeons/arena/rules/dungeon_arena_rank_model.h"
#include "features/dungeons/arena/rules/dungeon_arena_records.h"
#include "features/dungeons/dungeon_test.h"
#include "support/record.h"

namespace dungeons {

namespace {

struct Arena : DungeonTest {};

TEST_F(Arena, PointsDecideTheRank) {
  Master(
      "arena_rank { id: 2 required_pt: 200 } arena_rank { id: 1 required_pt: 100 } arena_rank { id: 3 hp: 7 critical: "
      "8 }"
      "passive_skill { id: 7 op_value: 40 } passive_skill { id: 8 op_value: 2.5 }");
  const struct {
    uint32_t points, rank, now, required;
  } cases[] = {{0, 1, 0, 100},     {99, 1, 99, 100},   {100, 2, 0, 200},
               {299, 2, 199, 200}, {300, 3, 200, 200}, {9999, 3, 9899, 200}};
  for (const auto& c : cases) {
    const DungeonArenaRankModel model(c.points);
    EXPECT_EQ(model.NowArenaRankDetail()->rank, c.rank) << c.points;
    EXPECT_EQ(DungeonArenaRankModel::GetRankByPoint(c.points), c.rank) << c.points;
    EXPECT_EQ(model.NowArenaRankPoint(), c.now) << c.points;
    EXPECT_EQ(model.RequireArenaRankPoint(), c.required) << c.points;
  }
  EXPECT_EQ(DungeonArenaRankModel(300).NowArenaRankDetail()->TotalBuffStatus(), 42.5f);
}

TEST_F(Arena, SingleRankHoldsAllPoints) {
  Master("arena_rank { id: 1 required_pt: 100 } passive_skill { id: 7 }");
  EXPECT_EQ(DungeonArenaRankModel(250).NowArenaRankPoint(), 250u);
  EXPECT_EQ(DungeonArenaRankModel(250).RequireArenaRankPoint(), 1u);
}

// 1 January 2024 is a Monday.
TEST_F(Arena, DailyAndWeeklyPointsResetAtFour) {
  const struct {
    engine::DateTime acquired, now;
    uint32_t daily, weekly;
  } cases[] = {{January(2, 5), January(3, 3, 59), 30, 70},
               {January(2, 5), January(3, 4), 0, 70},
               {January(2, 3, 59), January(2, 4), 0, 70},
               {January(7, 5), January(8, 3, 59), 30, 70},
               {January(7, 5), January(8, 4), 0, 0}};
  for (const auto& c : cases) {
    const auto record = Record<puser::Arena>(
        "total_point: 100 daily_point: 30 weekly_point: 70 daily_reward_received_point: 20 daily_acquired_at: " +
        Hex(c.acquired) + " weekly_acquired_at: " + Hex(c.acquired) + " daily_reward_received_at: " + Hex(c.acquired));
    const DungeonArenaUserData player(record, c.now);
    EXPECT_EQ(player.totalArenaPoint, 100u);
    EXPECT_EQ(player.dailyArenaPoint, c.daily) << c.now.ToString();
    EXPECT_EQ(player.weeklyArenaPoint, c.weekly) << c.now.ToString();
    EXPECT_EQ(player.dailyReward.received, c.daily != 0) << c.now.ToString();
  }
  EXPECT_EQ(DungeonArenaUserData({}, January(2, 5)), DungeonArenaUserData());  // nothing has ever happened
}

TEST_F(Arena, DailyRewardIsTheHighestReachedStep) {
  Tables(
      "arena_point_reward { id: 1 required_pt: 10 } arena_point_reward { id: 3 required_pt: 50 }"
      "arena_point_reward { id: 2 required_pt: 30 } arena_point_reward { id: 4 required_pt: 30 }");
  const auto list = DungeonArenaDailyRewardModel::CreateList();
  using enum DungeonArenaDailyRewardModel::State;
  const struct {
    uint32_t points;
    DungeonArenaDailyRewardReceivedInfo received;
    uint32_t step;
    DungeonArenaDailyRewardModel::State state;
  } cases[] = {{0, {}, 1, Unearned},
               {9, {}, 1, Unearned},
               {35, {}, 2, Receivable},  // of equal steps the first
               {70, {}, 3, Receivable},
               {70, {true, 35}, 2, Received}};
  for (const auto& c : cases) {
    DungeonArenaUserData player;
    player.dailyArenaPoint = c.points;
    player.dailyReward = c.received;
    for (const auto& reward : list) {
      EXPECT_EQ(DungeonArenaDailyRewardModel::StateOf(reward, list, player), reward.id == c.step ? c.state : Other)
          << c.points << " points, step " << reward.id;
    }
    EXPECT_EQ(DungeonArenaDailyRewardModel::IsReceivable(list, player), c.state == Receivable) << c.points;
  }
}

TEST_F(Arena, RivalTeamShowsItsWeapons) {
  Master("equipment { id: 10 }");
  const DungeonArenaPlayer player(Record<proto::ArenaPlayer>(
      "current_job_deck { line1_main_front: 5 line2_main_front: 6 line3_main_front: 7 }"
      "equipments { key: 5 value { id: 5 equipment_id: 10 } } equipments { key: 6 value { id: 6 equipment_id: 99 } }"));
  EXPECT_EQ(player.equipments[0]->Id(), 5u);
  EXPECT_FALSE(player.equipments[1]);  // unknown here
  EXPECT_FALSE(player.equipments[2]);
}

}  // namespace

}  // namespace dungeons
