#include "world/war/sample_map.h"

#include <gtest/gtest.h>

#include <set>

#include "features/gvg/field/rules/a_star_pathfinding.h"
#include "support/sample_war.h"

namespace gvg {
namespace {

struct SampleMap : testing::Test {
  Player& Red() { return *war.Change().GetPlayer(0); }
  Pos Fortress(eTeam team) const {
    return GetPosFromCellId(war.Model().GetFacility(war.Find(eMapObjType::Fortress, team))->cellId);
  }
  void Tap(Pos target) { war.rules.Handle(0, ToFrame(to_server::FieldTap{target})); }
  // Walks along a route as a client does, which sends each corner once the player has reached the last one.
  void Walk(const std::vector<Cell>& route) {
    for (const Cell corner : route) {
      const Pos target = GetPosFromCellId(MapUtil::GetCellIdFromIndex(corner));
      Tap(target);
      for (int second = 0; second < 60 && Red().nowPos != target; ++second) war.Play(1);
    }
  }

  const support::SampleWarTables tables;
  support::SampleWar war{{1, 2}};
};

TEST_F(SampleMap, RiverIsCrossedOnEachOfItsBridges) {
  // Those to the island in the middle lead on to the other side.
  const Pos bridges[] = {{1635, 1085}, {1365, 1915}, {1385, 1385}};
  const Cell home = MapUtil::GetIndexFromCellId(GetCellIdFromPos(Fortress(eTeam::Red)));
  const Cell goal = MapUtil::GetIndexFromCellId(GetCellIdFromPos(Fortress(eTeam::Blue)));
  const auto close = [](AStarPathfinding& routes, Pos bridge) {
    const Cell middle = MapUtil::GetIndexFromCellId(GetCellIdFromPos(bridge));
    for (int y = middle.y - 5; y <= middle.y + 5; ++y) {
      for (int x = middle.x - 5; x <= middle.x + 5; ++x) routes.SetWall({x, y});
    }
  };
  for (const Pos open : bridges) {
    AStarPathfinding routes(war.Model(), eTeam::Red);
    for (const Pos bridge : bridges)
      if (bridge != open) close(routes, bridge);
    auto route = routes.GetPathCells(home, goal);
    ASSERT_TRUE(route) << open.x;
    route->push_back(goal);
    Red().nowPos = Red().targetPos = Fortress(eTeam::Red);
    Walk(*route);
    EXPECT_EQ(Red().nowPos, Fortress(eTeam::Blue)) << open.x;
    close(routes, open);
    EXPECT_FALSE(routes.GetPathCells(home, goal)) << "there is a way through the water";
  }
}

TEST_F(SampleMap, RiverStopsPlayersBesideBridges) {
  Red().nowPos = Red().targetPos = {1550, 1205};
  Tap({1800, 1205});
  war.Play(10);
  EXPECT_LT(Red().nowPos.x, 1640);
}

TEST_F(SampleMap, PlayerInWaterReturnsToTheBank) {
  const Pos water{1435, 1385};
  ASSERT_FALSE(war.Model().map.CanPass(GetCellIdFromPos(water)));
  Red().nowPos = Red().targetPos = water;
  war.Play(2);
  const Pos island{1470, 1430};
  Tap(island);
  war.Play(5);
  EXPECT_EQ(Red().nowPos, island);
}

TEST_F(SampleMap, WallsAreBuiltOnLandOnly) {
  war.Change().TeamOf(eTeam::Red).holdingMaterials = {1000, 1000, 1000};
  Red().nowPos = Red().targetPos = {1600, 1205};
  const auto build = [this](Cell place) {
    const auto before = war.Model().facilities.size();
    war.rules.Handle(0, ToFrame(to_server::Construction{eMapObjType::Wall, MapUtil::GetCellIdFromIndex(place), 90}));
    return war.Model().facilities.size() > before;
  };
  EXPECT_FALSE(build({165, 120})) << "in the river";
  EXPECT_FALSE(build({161, 120})) << "on its bank";
  EXPECT_TRUE(build({154, 120}));
}

TEST_F(SampleMap, BuildingsAndBeastsStandOnLand) {
  war.Play(15);  // until the beasts appear
  std::vector<int> places;
  for (const auto& [id, facility] : war.Model().facilities) places.push_back(facility->cellId);
  for (const auto& [id, beast] : war.Model().beasts) places.push_back(beast->cellId);
  ASSERT_FALSE(war.Model().beasts.empty());
  const auto map = world::SampleWarMap();
  for (const int place : places) {
    const Cell middle = MapUtil::GetIndexFromCellId(place);
    for (const Cell side : {Cell{-3, -3}, {3, -3}, {-3, 3}, {3, 3}})
      EXPECT_NE(map[CellId(middle.x + side.x, middle.y + side.y)], static_cast<uint8_t>(eMapObjType::Block))
          << middle.x << " " << middle.y;
  }
}

TEST_F(SampleMap, BotsOfBothSidesCrossTheRiver) {
  world::WarServer server(1, support::kWarStart, 6);
  std::set<int> crossed;
  for (int second = 0; second < 10 * 60; ++second) {
    for (int step = 0; step < kFrameRate; ++step) server.Step();
    for (const auto& bot : server.Model().players) {
      if (!bot) continue;
      const Pos home = Fortress(bot->team), away = Fortress(Opponent(bot->team));
      if (PosUtil::Distance(bot->nowPos, away) < PosUtil::Distance(bot->nowPos, home) - 300)
        crossed.insert(bot->playerNo);
    }
  }
  EXPECT_GE(crossed.size(), 4u);
}

}  // namespace
}  // namespace gvg
