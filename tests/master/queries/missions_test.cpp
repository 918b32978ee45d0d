/*
 * Tests how a player's progress and the clock select rows for season passes and VIP ranks. Each
 * test installs a few inline rows, some deliberately out of order, and asks for the one that
 * applies. A query may find no row, and the cases cover that as well.
 */
#include "master/queries/missions.h"

#include "app/stored_data/stored_context.h"
#include "master/queries/queries_test.h"
#include "pmaster/mission.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/stored_data.pb.h"

namespace master {
namespace {

using MissionsTest = QueriesTest;

TEST_F(MissionsTest, ExperienceDeterminesTheSeasonLevel) {
  const support::MasterInTest master(R"(
    season_pass_level { season_pass_id: 1 level: 3 exp: 250 }
    season_pass_level { season_pass_id: 1 level: 1 }
    season_pass_level { season_pass_id: 2 level: 1 exp: 50 }
    season_pass_level { season_pass_id: 1 level: 2 exp: 100 }
    season_pass_level { season_pass_id: 3 level: 1 }
    season_pass_level { season_pass_id: 3 level: 2 exp: 300 }
    season_pass_level { season_pass_id: 3 level: 3 exp: 200 })");
  // Levels are climbed in order of level, not of table, and the climb stops at the first one out
  // of reach. Pass 3 with 250 stays at level 1, since level 2 asks for 300, although level 3 asks
  // for only 200. Reaching the exact amount is enough.
  struct {
    uint32_t pass, exp, level;  // level 0 means none
  } cases[] = {{1, 99, 1}, {1, 100, 2}, {1, 1000, 3}, {2, 10, 0}, {3, 250, 1}, {9, 10, 0}};
  for (const auto& c : cases) {
    const auto reached = SeasonPassLevelMaster::FindCurrentLevel(c.pass, c.exp);
    EXPECT_EQ(reached ? reached->level() : 0, c.level) << c.pass << " " << c.exp;
  }
  EXPECT_EQ(SeasonPassLevelMaster::FindMaxLevel(1), 3);
  EXPECT_EQ(SeasonPassLevelMaster::FindMaxLevel(9), 0);
}

TEST_F(MissionsTest, FindsTheLastSeason) {
  const support::MasterInTest master(R"(
    season_pass { id: 1 open_date: '0' close_date: '65A0AB00' }
    season_pass { id: 2 open_date: '0' close_date: '65A0AB30' }
    season_pass { id: 3 open_date: '0' close_date: '65A00000' }
    season_pass { id: 4 open_date: '65A0AB31' close_date: '65AA8E70' })");
  // Pass 4 closes latest but opens a second from now, so it doesn't count; of those already open,
  // pass 2 closes last.
  EXPECT_EQ(SeasonPassMaster::FindByLast()->id(), 2);
  EXPECT_EQ(SeasonPassMaster::FindByPeriod()->id(), 2);  // its last second
}

TEST_F(MissionsTest, PlayerWithoutVipHasTheLowestRank) {
  const support::MasterInTest master("vip { rank: 0 point: 1 } vip { rank: 3 point: 300 }");
  app::StoredContext player;
  // An empty context holds no VIP data, which reads as rank 0.
  EXPECT_EQ(VipMaster::FindByCurrentRank(player)->point(), 1);
  player.Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>("vip { rank: 3 }")));
  EXPECT_EQ(VipMaster::FindByCurrentRank(player)->point(), 300);
}

}  // namespace
}  // namespace master
