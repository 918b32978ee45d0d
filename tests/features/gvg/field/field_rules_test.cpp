#include "features/gvg/field/rules/a_star_pathfinding.h"
#include "features/gvg/field/rules/build_check.h"
#include "features/gvg/field/rules/route_detector.h"
#include "features/gvg/field/rules/sight.h"
#include "features/gvg/war/war_test.h"

namespace gvg {

void PrintTo(Cell cell, std::ostream* out) { *out << cell.x << "," << cell.y; }
void PrintTo(Pos pos, std::ostream* out) { *out << pos.ToString(); }

namespace {

TEST(MapUtil, PointsOutsideFieldHaveCells) {
  EXPECT_EQ(MapUtil::GetCellFromPosition({-0.5f, 0, 12}), (Cell{-1, 1}));
  EXPECT_EQ(MapUtil::GetCellFromPosition({2999.9f, 0, 3000}), (Cell{299, 300}));
  EXPECT_EQ(MapUtil::GetPositionFromCell(301), glm::vec3(15, 0, 15));
}

TEST(RouteDetector, ListsCellsAndPositionsOnLine) {
  using Cells = std::vector<Cell>;
  const struct {
    Cell start, end;
    Cells route;
  } cells[] = {
      {{0, 0}, {0, 0}, {{0, 0}, {0, 0}}},
      {{0, 0}, {3, 1}, {{0, 0}, {1, 0}, {2, 1}, {3, 1}}},
      {{0, 0}, {2, 1}, {{0, 0}, {1, 0}, {2, 1}}},  // halves are rounded to the even neighbour
      {{5, 5}, {4, 2}, {{5, 5}, {5, 4}, {4, 3}, {4, 2}}},
  };
  for (const auto& c : cells)
    EXPECT_THAT(RouteDetector::SearchRoute(c.start, c.end), testing::ElementsAreArray(c.route));

  const struct {
    Pos end;
    std::vector<Pos> route;
  } positions[] = {
      {{-30, 0}, {{0, 0}, {-10, 0}, {-20, 0}, {-30, 0}}},
      {{0, 3}, {{0, 0}, {0, 3}}},
      {{20, 40}, {{0, 0}, {5, 10}, {10, 20}, {15, 30}, {20, 40}}},
  };
  for (const auto& c : positions)
    EXPECT_THAT(RouteDetector::SearchRoute(Pos(), c.end), testing::ElementsAreArray(c.route));
}

TEST_F(WarTest, RouteTurnsAtCornersOfWalls) {
  AStarPathfinding routes(war, eTeam::Red);
  const Cell start{130, 130}, end{140, 130};
  EXPECT_THAT(*routes.GetPathCells(start, end), testing::IsEmpty());

  for (int y = 126; y < 300; ++y) routes.SetWall({135, y});
  const auto turns = *routes.GetPathCells(start, end);
  ASSERT_FALSE(turns.empty());
  Cell from = start;
  for (const Cell turn : turns) {
    EXPECT_FALSE(routes.IsCollide(from, turn));
    from = turn;
  }
  EXPECT_FALSE(routes.IsCollide(from, end));

  EXPECT_EQ(routes.FindOpenCellNear({135, 130}), (Cell{134, 130}));
  for (int y = 0; y < 300; ++y) routes.SetWall({135, y});
  EXPECT_EQ(routes.GetPathCells(start, end), std::nullopt);
}

TEST_F(WarTest, GateIsOpenToOwnSide) {
  Construct(eMapObjType::Wall, eTeam::Red, kOpenGround);
  const int gate = kOpenGround + 1;
  const Cell cell = MapUtil::GetIndexFromCellId(gate),
             blueRing = MapUtil::GetIndexFromCellId(war.SanctuaryZone(eTeam::Blue)[0]),
             redRing = MapUtil::GetIndexFromCellId(war.SanctuaryZone(eTeam::Red)[0]);
  EXPECT_FALSE(AStarPathfinding(war, eTeam::Red).IsWall(cell));
  EXPECT_TRUE(AStarPathfinding(war, eTeam::Blue).IsWall(cell));
  EXPECT_TRUE(AStarPathfinding(war, eTeam::Red).IsWall(blueRing));
  EXPECT_FALSE(AStarPathfinding(war, eTeam::Red).IsWall(redRing));
  war.state = eWarState::WaitingForStart;
  EXPECT_TRUE(AStarPathfinding(war, eTeam::Red).IsWall(redRing));
}

TEST_F(WarTest, WallsProtectFacilitiesBehindThemButNotEachOther) {
  const Pos from = GetPosFromCellId(kOpenGround);
  const int wallCell = kOpenGround + 10;
  EXPECT_FALSE(EnemySearch::ExistObstacleToTarget(war, from, from + Pos{200, 0}));
  Construct(eMapObjType::Wall, eTeam::Blue, wallCell, 90);
  for (const float side : {1.f, -1.f}) {
    const Pos wall = GetPosFromCellId(wallCell), player = wall - Pos{100 * side, 0};
    EXPECT_TRUE(EnemySearch::ExistObstacleToTarget(war, player, wall + Pos{100 * side, 0}));
    EXPECT_FALSE(EnemySearch::ExistObstacleToTarget(war, player, wall));
  }
}

TEST_F(WarTest, WallCanReplaceVisibleBrokenWall) {
  Player& player = Add(eTeam::Red);
  Place(player, GetPosFromCellId(CellId(124, 121)));
  const auto site = BuildCheck::FindWallSite(war, player);
  ASSERT_TRUE(site);
  EXPECT_EQ(site->cellId, CellId(122, 118));
  AStarPathfinding routes(war, eTeam::Red);
  const auto refusal = [&](eMapObjType type, int cellId) {
    return BuildCheck::Refusal(war, player, routes, type, cellId, site->rotate);
  };
  EXPECT_EQ(refusal(eMapObjType::Wall, site->cellId), std::nullopt);
  EXPECT_EQ(refusal(eMapObjType::Castle, site->cellId), BuildCheck::Message::IllegalityArea);
  EXPECT_EQ(refusal(eMapObjType::WatchTower, CellId(125, 150)), BuildCheck::Message::OutOfVision);

  Place(player, GetPosFromCellId(kOpenGround));
  EXPECT_FALSE(BuildCheck::FindWallSite(war, player));
}

TEST_F(WarTest, SideSeesWithinViewRadiusOnly) {
  Player& player = Add(eTeam::Red);
  Place(player, GetPosFromCellId(kOpenGround));
  const auto view = static_cast<float>(player.CurrentViewLength());
  EXPECT_TRUE(IsSeenBy(war, eTeam::Red, player.nowPos + Pos{view - 1, 0}));
  EXPECT_FALSE(IsSeenBy(war, eTeam::Red, player.nowPos + Pos{view, 0}));
  EXPECT_FALSE(IsSeenBy(war, eTeam::Blue, player.nowPos));
}

}  // namespace
}  // namespace gvg
