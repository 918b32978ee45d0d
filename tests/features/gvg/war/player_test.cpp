/*
 * Covers how a player moves, is stopped by walls, gains from auras, serves penalties and heals,
 * along with the character deck and the geometry underneath. Tests on WarTest run the war frame by
 * frame, while walls, deck and geometry are called directly. Durations are counted in frames, with
 * 250 making five seconds.
 */
#include "features/gvg/war/rules/player/walls.h"
#include "features/gvg/war/war_test.h"

namespace gvg {
namespace {

TEST_F(WarTest, PlayerWalksToTargetAndReportsArrivalOnce) {
  Player& player = Add(eTeam::Red);
  int stops = 0;
  player.stoppedAction = [&] { ++stops; };
  Place(player, {1300, 1300});
  war.SetPos(0, {1306.5f, 1300});
  // Walking covers 2 units a frame. The fourth frame has only half a unit left and must land
  // exactly on the target, and the fifth must not report the stop again.
  Step(2);
  EXPECT_EQ(player.nowPos, (Pos{1304, 1300}));
  Step(3);
  EXPECT_EQ(player.nowPos, (Pos{1306.5f, 1300}));
  EXPECT_EQ(stops, 1);
}

TEST_F(WarTest, DashDoublesSpeedForFiveSecondsAndRefillsInTen) {
  Player& player = Add(eTeam::Red);
  int ends = 0;
  player.dashEndAction = [&](bool) { ++ends; };
  Place(player, {500, 1250});
  war.SetPos(0, {500, 2000});
  player.virtualStickAngle = 4;
  player.isDash = true;
  Step(249);
  // The stick steers along x although the target set above lies along y. Dashing covers 4 units a
  // frame, so 249 frames lead to 1496.
  EXPECT_NEAR(player.nowPos.x, 500 + 249 * 4, 0.1);
  EXPECT_EQ(ends, 0);
  // Crosses the limit of 250 frames.
  Step(2);
  EXPECT_GT(ends, 0);

  player.isDash = false;
  player.ForcedStop();
  Step(502);
  EXPECT_EQ(player.dashGauge, 1);
}

TEST(Walls, HalfWallsAndGatesAreOpenOnOneSide) {
  const struct {
    int code;
    eTeam team;
    Pos offset;
    bool isOpen;
  } cases[] = {{22, eTeam::Red, {1, -1}, true},  {24, eTeam::Red, {1, -1}, false}, {23, eTeam::Red, {1, 1}, true},
               {24, eTeam::Red, {1, 1}, false},  {25, eTeam::Red, {-2, 1}, true},  {25, eTeam::Red, {1, -1}, false},
               {26, eTeam::Red, {}, true},       {26, eTeam::Blue, {}, false},     {31, eTeam::Red, {}, false},
               {34, eTeam::Blue, {3, -3}, true}, {34, eTeam::Red, {3, -3}, false}, {21, eTeam::Red, {}, true},
               {40, eTeam::Red, {}, false}};
  GridMap map;
  for (const auto& c : cases) {
    // Cell 301 is column 1 of row 1, with its centre at (15, 15). The offset picks the part of the
    // cell that is tested.
    map.Set(301, eMapObjType{c.code});
    EXPECT_EQ((Walls{map, c.team, {}}.CheckRoute(Pos{15, 15} + c.offset)), c.isOpen) << c.code;
  }
}

TEST(Walls, StopHeadOnStepsAndTurnSlantingOnes) {
  GridMap map;
  for (int x = 0; x < 20; ++x) map.Set(CellId(x, 5), eMapObjType::Block);
  map.Set(CellId(10, 3), eMapObjType::Fortress);
  // The map leaves this cell unset; it blocks only because it is listed here.
  const int sanctuary[] = {CellId(15, 3)};
  const Walls walls{map, eTeam::Red, sanctuary};

  const Pos before{100, 49.5f};
  // The blocks begin at y = 50. A head-on step is refused entirely and not shortened to the edge.
  EXPECT_EQ(walls.CheckWall(before, {100, 51.5f}), before);
  // This step is also 2 units long but slants by 60 degrees. It is turned along the wall and keeps
  // nearly its full length.
  const Pos slid = walls.CheckWall(before, {101, 51.232f});
  EXPECT_GT(slid.x, 101.9);
  EXPECT_LT(slid.y, 50);
  EXPECT_EQ(walls.CheckWall({105, 29}, {105, 31}), (Pos{105, 31}));
  EXPECT_EQ(walls.CheckWall({155, 29.5f}, {155, 31.5f}), (Pos{155, 29.5f}));
  EXPECT_EQ(walls.CheckWall({0.5f, 25}, {-1.5f, 25}), (Pos{0.5f, 25})) << "the edge of the field";
}

TEST_F(WarTest, StrongestAuraInViewApplies) {
  // The target's own aura of 9 does not count for itself.
  Player& target = Add(eTeam::Red, eJobSkillType::SpeedUp, 9);
  Place(target, {1300, 1300});
  Place(Add(eTeam::Red, eJobSkillType::SpeedUp, 1.5f), {1350.9f, 1300});
  Place(Add(eTeam::Red, eJobSkillType::SpeedUp, 1.2f), {1300, 1300});
  Place(Add(eTeam::Red, eJobSkillType::SpeedUp, 3), {1351, 1300});
  Place(Add(eTeam::Blue, eJobSkillType::SpeedUp, 4), {1300, 1300});
  Place(Add(eTeam::Blue, eJobSkillType::SpeedDown, 0.6f), {1300, 1300});
  Place(Add(eTeam::Red, eJobSkillType::HealCancel), {1300, 1300});
  Step();
  // Of the two friendly auras in view the stronger wins, 1.5 over 1.2, and they are not combined.
  // At 50.9 units one still counts, at 51 it does not. Speeding up works from the own side,
  // slowing down from the enemy's.
  EXPECT_EQ(target.buffDebuff, (BuffDebuff{.speedUpRate = 1.5f, .speedDownRate = 0.6f}));
}

TEST_F(WarTest, PenaltiesGrowWithDeathsAndRunInOrder) {
  Player& player = Add(eTeam::Red);
  for (const int frames : {250, 250, 750, 750}) {
    player.Dead();
    EXPECT_EQ(player.deathPenaltySec, frames);
  }
  player.exitPenaltySec = 2;
  player.stunPenaltySec = 5;
  // Two frames use up the exit penalty and the third starts on the 750 for death. The stun is
  // dropped, since counting down would leave 2.
  Step(3);
  EXPECT_EQ(std::tuple(player.exitPenaltySec, player.deathPenaltySec, player.stunPenaltySec), std::tuple(0, 749, 0));
}

TEST_F(WarTest, HealingIntervalDependsOnHpAndPausesInBattle) {
  Player& player = Add(eTeam::Red);
  player.deck.UpdateHpMp(0, {240, 100});
  Step();
  EXPECT_EQ(player.Hp(), 365);
  // With the healing frame before it this makes 200 frames, so the next one is due to heal. The
  // 300 frames in battle do not count, and the first frame afterwards adds 125 again.
  Step(199);
  player.InBattle(1);
  Step(300);
  EXPECT_EQ(player.Hp(), 365);
  player.WinBattle();
  Step();
  EXPECT_EQ(player.Hp(), 490);
}

TEST(PlayerDeck, KeepsCurrentCharacterUntilItIsDead) {
  PlayerDeck deck(support::WarSpec(1).parameters);
  deck.UpdateHpMpWithRate(0, {0, 0});
  EXPECT_EQ(deck.Current().hp.max, 800);
  // Reviving the first character does not make it current again. 0.3335 of 1000 is 333.5, which
  // becomes 334.
  deck.UpdateHpMpWithRate(0, {0.3335f, 0});
  EXPECT_EQ(deck.GetBasicStatus(0).hp.current, 334);
  EXPECT_EQ(deck.Current().hp.max, 800);

  deck.Replace(1, {700, 70});
  deck.Replace(0, {300, 30});
  EXPECT_EQ(deck.GetBasicStatus(1).hp.ToString(), "700/700");
  // The replacement lowers the maximum but leaves the current value above it.
  EXPECT_EQ(deck.GetBasicStatus(0).hp.ToString(), "334/300");
  EXPECT_THROW(deck.Empty(3), engine::ArgumentOutOfRange);
}

TEST(Pos, AdjacentCellFacesAttacker) {
  const struct {
    Pos me, offset;
  } cases[] = {{{9, 0}, {10, 0}}, {{5, 5}, {0, 10}}, {{0, -4}, {0, -10}}, {{-5, -5}, {-10, 0}}, {{}, {10, 0}}};
  // The result is one cell, 10 units, along the axis with the larger distance. Equal distances go
  // to y for (5, 5) but to x for (-5, -5), and identical positions give positive x.
  for (const auto& c : cases) EXPECT_EQ(PosUtil::GetAdjacentPos(c.me, {}), c.offset) << c.me.ToString();
}

TEST(Pos, SegmentsIntersectAtEndsButNotWhenParallel) {
  EXPECT_EQ(LineSegmentsIntersection({0, 0}, {10, 0}, {10, -5}, {10, 5}), (Pos{10, 0}));
  EXPECT_FALSE(LineSegmentsIntersection({0, 0}, {10, 0}, {11, -5}, {11, 5}));
  EXPECT_FALSE(LineSegmentsIntersection({0, 0}, {10, 0}, {0, 1}, {10, 1}));

  // Near a billion a float no longer tells neighbouring whole numbers apart, so a hit and a miss
  // by one unit differ only in exact integer arithmetic.
  constexpr int kFar = 1'000'000'000;
  EXPECT_EQ(LineSegmentsIntersectionInt({0, 0}, {10, 0}, {7, -5}, {8, 5}), glm::ivec2(8, 0)) << "the nearest";
  EXPECT_EQ(LineSegmentsIntersectionInt({-kFar, 0}, {kFar, 1}, {kFar, 0}, {kFar, 1}), glm::ivec2(kFar, 1));
  EXPECT_FALSE(LineSegmentsIntersectionInt({-kFar, 0}, {kFar, 1}, {kFar, -1}, {kFar, 0})) << "by a hair";
  EXPECT_FALSE(LineSegmentsIntersectionInt({0, 0}, {10, 0}, {0, 1}, {10, 1}));
}

}  // namespace
}  // namespace gvg
