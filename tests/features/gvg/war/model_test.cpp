/*
 * Exercises the rules of the war model without a network: its clock, the map, building, battles,
 * snapshots, the final ranking and the log. Tests control time themselves. Pass moves the clock
 * without running updates, and Step runs frames, so effects worked out in an update need a Step
 * after Pass. Players are numbered from 0 in the order they are added, while battle and beast ids
 * are chosen by the test.
 */
#include "features/gvg/war/rules/map/footprints.h"
#include "features/gvg/war/rules/protocol/war_result.h"
#include "features/gvg/war/rules/server/war_log.h"
#include "features/gvg/war/war_test.h"

namespace gvg {
namespace {

using testing::HasSubstr;
using Type = eMapObjType;

TEST_F(WarTest, WarEndsAfterLastSecond) {
  Pass(899.5);
  EXPECT_EQ(war.OnUpdate(), eWarEndReason::None);
  // Half a second is left of 900, and the remainder is rounded up.
  EXPECT_EQ(war.remainSec, 1);
  Pass(0.5);
  EXPECT_EQ(war.OnUpdate(), eWarEndReason::TimeUp);
  // The end is reported once; later updates return None again.
  EXPECT_EQ(war.OnUpdate(), eWarEndReason::None);
  // Three updates have run, yet the frame is 1, so updates do not advance it once time is up.
  EXPECT_EQ(war.frame, 1);
}

TEST_F(WarTest, SanctuariesAreClosedUntilStart) {
  // This server's war has not started, while the fixture's has, so the same ring of cells can be
  // compared closed and open.
  const world::WarServer waiting(1, now, 0);
  const auto ring = war.SanctuaryZone(eTeam::Red);
  ASSERT_EQ(ring.size(), 40u);
  for (const int cell : ring) {
    EXPECT_EQ(waiting.Model().map[cell], Type::Impassable);
    EXPECT_TRUE(war.map.CanPass(cell));
  }
}

TEST(Footprints, CoverExpectedCells) {
  // A slanting wall needs 29 cells and a straight one 21. A negative angle and a sanctuary yield
  // an empty list.
  const struct {
    Type type;
    int rotate;
    size_t cells;
  } cases[] = {{Type::Shrine, 0, 69},   {Type::Fortress, 0, 37}, {Type::Castle, 0, 49},
               {Type::Artillery, 0, 9}, {Type::Wall, 180, 21},   {Type::Wall, 225, 29},
               {Type::Wall, 315, 29},   {Type::Wall, -90, 0},    {Type::Sanctuary, 0, 0}};
  for (const auto& c : cases)
    EXPECT_EQ(GetRequiredFields(c.type, c.rotate).size(), c.cells) << int(c.type) << " " << c.rotate;
  // Pins the order of the list too, since only its first cell is compared.
  EXPECT_EQ(GetRequiredFields(Type::Wall, 45).front(), CellId(1, -3));
  EXPECT_EQ(GetRequiredFields(Type::Wall, 135).front(), CellId(-3, -3));
}

TEST_F(WarTest, WallHasBevelsAndGateAndRestoresGround) {
  // A full copy, so that the comparison after the wall falls covers the whole map and not just the
  // wall's cells.
  const GridMap before = war.map;
  Facility& wall = Construct(Type::Wall, eTeam::Blue, kOpenGround);
  const struct {
    // Offsets count from the centre of the wall. Its four corners carry four different codes.
    int dx, dy, code;
  } cells[] = {{-3, -1, 25}, {3, -1, 23}, {-3, 1, 24}, {3, 1, 22}, {2, 0, 20}, {1, 1, 31}};
  for (const auto& c : cells) EXPECT_EQ(int(war.map[kOpenGround + CellId(c.dx, c.dy)]), c.code) << c.dx << "," << c.dy;

  EXPECT_EQ(war.BeatFacility(wall.facilityId, eTeam::Red), eMapObjResult::DestroyFacility);
  EXPECT_TRUE(war.map == before);
  EXPECT_EQ(wall.mapObjType, Type::BrokenWall);
  // The ruin keeps a negative angle. Like the -90 row in the footprint test, such an angle claims
  // no ground.
  EXPECT_EQ(wall.rotate, -180);

  // The id is copied because the next Construct removes the broken wall, and the reference to it
  // must not be used afterwards.
  const int broken = wall.facilityId;
  Construct(Type::Wall, eTeam::Red, kOpenGround, 45);
  EXPECT_FALSE(war.facilities.contains(broken));
  // A step of 301 cells is one row of 300 plus one cell, so these are the diagonal neighbours of
  // the centre.
  EXPECT_EQ(int(war.map[kOpenGround - 301]), 30);
  EXPECT_EQ(int(war.map[kOpenGround + 301]), 27);
}

TEST_F(WarTest, BuildCheckReturnsReason) {
  Place(Add(eTeam::Red), GetPosFromCellId(CellId(120, 125)));
  Construct(Type::Artillery, eTeam::Red, kOpenGround);
  Construct(Type::Wall, eTeam::Red, CellId(170, 170));
  war.AddBeast(1, CellId(170, 130), 10, eBeastType::BeastA);
  // The player at (120, 125) blocks a wall there but not a castle. A castle 6 cells from the
  // artillery is too close, and 7 cells is enough. A wall on a wall has its own reason, distinct
  // from other facilities.
  const struct {
    int cell;
    Type type;
    eBuildReason reason;
  } cases[] = {
      {CellId(0, 0), Type::Wall, eBuildReason::OutOfFieldSize},
      {CellId(80, 170), Type::Castle, eBuildReason::SomeObstacles},
      {CellId(120, 125), Type::Wall, eBuildReason::SomePlayer},
      {CellId(120, 125), Type::Castle, eBuildReason::CanBuild},
      {CellId(170, 170), Type::Wall, eBuildReason::OtherWall},
      {kOpenGround + 6, Type::Castle, eBuildReason::OtherFacility},
      {kOpenGround + 7, Type::Castle, eBuildReason::CanBuild},
      {CellId(173, 131), Type::WatchTower, eBuildReason::SomeObstacles},
  };
  for (const auto& c : cases) EXPECT_EQ(war.CheckBuildArea(c.cell, c.type, 0), c.reason) << c.cell;
}

TEST_F(WarTest, FortressRevivesOnceAndBoostsItsSide) {
  Facility& fortress = Find(Type::Fortress, eTeam::Blue);
  Pass(200);
  // Set to zero by hand, so that the refill on revival shows.
  fortress.hp = 0;
  EXPECT_EQ(war.BeatFacility(fortress.facilityId, eTeam::Red), eMapObjResult::ReviveFortress);
  EXPECT_EQ(fortress.hp, fortress.maxHp);
  EXPECT_TRUE(fortress.IsInvincible());
  Step();
  EXPECT_EQ(war.TeamOf(eTeam::Blue).GetMoveSpeedBuff(), 20);
  EXPECT_EQ(war.TeamOf(eTeam::Red).GetMoveSpeedBuff(), 0);

  // The boost has run out by now, but the stored answer still says 10. Only the 51 frames below
  // make the team work it out again.
  Pass(100);
  EXPECT_EQ(war.TeamOf(eTeam::Blue).GetViewLengthBuff(), 10) << "the answer is kept for 50 frames";
  Step(51);
  EXPECT_EQ(war.TeamOf(eTeam::Blue).GetViewLengthBuff(), 0);

  // The revival is used up, so a second defeat ends the war.
  EXPECT_EQ(war.BeatFacility(fortress.facilityId, eTeam::Red), eMapObjResult::WarIsOver);
  EXPECT_EQ(war.state, eWarState::WarIsOver);
}

TEST_F(WarTest, ShrineIsConqueredAndBecomesNeutralAgain) {
  Add(eTeam::Red);
  Facility& shrine = Find(Type::Shrine);
  // No battle has been opened for the shrine yet, so this leaves it neutral. The same call after
  // AddFacilityBattle hands it to Red.
  war.BeatFacility(shrine.facilityId, eTeam::Red);
  EXPECT_EQ(shrine.occupiedTeam, eTeam::None);

  war.AddFacilityBattle(1, room, shrine.facilityId, 0);
  war.BeatFacility(shrine.facilityId, eTeam::Red);
  EXPECT_EQ(war.GetOcuupyCountWithColor(eTeam::Red, Type::Shrine), "<color=#ee688e>1</color>");
  EXPECT_EQ(shrine.RemainShrineResetSeconds(), 60);

  std::vector<eTeam> resets;
  war.onShrineReset = [&](eTeam team) { resets.push_back(team); };
  // An open battle holds the reset back: 61 seconds exceed the 60 allowed, but nothing happens
  // until the battle ends.
  war.AddFacilityBattle(2, room, shrine.facilityId, 0);
  Pass(61);
  Step();
  EXPECT_THAT(resets, testing::IsEmpty());
  war.BattleEnd(2);
  // Two frames run and the callback still fires once, with the side that loses the shrine.
  Step(2);
  EXPECT_THAT(resets, testing::ElementsAre(eTeam::Red));
}

TEST_F(WarTest, FacilityAddedTwiceCanBeRemoved) {
  for (int i = 0; i < 2; ++i)
    war.AddFacility({.facilityId = 77, .cellId = kOpenGround, .type = Type::Artillery, .team = eTeam::Red});
  Step();
  // One frame gives a count of 1, so the repeated facility is not updated twice.
  EXPECT_EQ(war.GetFacility(77)->autoShootingCounter, 1);
  war.Dismantle(77);
  EXPECT_EQ(war.TeamOf(eTeam::Red).holdingMaterials.iron, 7);
  // A leftover entry for the dismantled artillery would be met in this update.
  EXPECT_NO_THROW(Step());
}

TEST_F(WarTest, BattleHasThreePlacesPerSideWithoutRejoin) {
  for (int i = 0; i < 4; ++i) Add(eTeam::Red);
  Player& blue = Add(eTeam::Blue);
  const auto battle = war.AddFacilityBattle(1, room, Construct(Type::Castle, eTeam::Blue, kOpenGround).facilityId, 0);
  // Battle id 1 is taken, so the second call creates nothing.
  EXPECT_FALSE(war.AddFacilityBattle(1, room, lastId, 1));
  EXPECT_TRUE(war.JoinToBattle(1, 1));
  EXPECT_TRUE(war.JoinToBattle(1, 2));

  // Rates are hp first, then mp, one pair per character. The first character ends with half its
  // mp, 50 of 100.
  const PlayerHpMpRate rates[] = {{1, 0.5f}, {}, {1, 1}};
  // Three have entered and one leaves, so 2 remain.
  EXPECT_EQ(war.BattleLeave(1, 1, rates), 2);
  EXPECT_TRUE(war.GetPlayer(1)->IsDead());
  EXPECT_EQ(war.GetPlayer(1)->deck.GetBasicStatus(0).mp.current, 50);
  EXPECT_EQ(battle->CanJoin(*war.GetPlayer(1)), BattleErr::AlreadyJoined);
  // A place is not freed by leaving: players 0, 1 and 2 have used up the three of Red. Blue's
  // places are counted apart.
  EXPECT_EQ(battle->CanJoin(*war.GetPlayer(3)), BattleErr::Full);
  EXPECT_EQ(battle->CanJoin(blue), BattleErr::None);

  war.AddBeast(2, kOpenGround + 20, 10, eBeastType::BeastB);
  // Player 3 of Red starts both battles below. Against a beast or an unowned shrine there is no
  // defending side for Blue to join.
  EXPECT_EQ(war.AddBeastBattle(2, room, 2, 3)->CanJoin(blue), BattleErr::CantJoinToEnemyPvE);
  EXPECT_EQ(war.AddFacilityBattle(3, room, Find(Type::Shrine).facilityId, 3)->CanJoin(blue),
            BattleErr::CantJoinToEnemyNeutralPvM);
}

TEST_F(WarTest, AttackerStandsOutsideFacility) {
  const Pos centre = GetPosFromCellId(kOpenGround);
  Player& red = Add(eTeam::Red);
  // The attacker has to be placed first, because opening the battle works out both positions from
  // where he stands. From 90 units away he is sent to 40 from the centre, and the battle field
  // lies at 28 on the same side.
  Place(red, centre + Pos{90, 0});
  const auto battle = war.AddFacilityBattle(1, room, Construct(Type::Castle, eTeam::Blue, kOpenGround).facilityId, 0);
  EXPECT_EQ(red.targetPos, (centre + Pos{40, 0}));
  EXPECT_EQ(battle->battleFieldPos, (centre + Pos{28, 0}));
}

TEST_F(WarTest, EachSideCanCheerEveryTenSeconds) {
  Place(Add(eTeam::Red), GetPosFromCellId(kOpenGround) + Pos{90, 0});
  const auto battle = war.AddFacilityBattle(1, room, Construct(Type::Castle, eTeam::Blue, kOpenGround).facilityId, 0);
  war.BattleCheer(1, eTeam::Red);
  Pass(3.2);
  // 10 - 3.2 leaves 6.8 seconds, reported as 7.
  EXPECT_EQ(battle->RemainCheerCoolDownTime(eTeam::Red), 7);
  EXPECT_EQ(war.CanCheer(1, eTeam::Red), eCheerResult::StillCoolDown);
  EXPECT_EQ(war.CanCheer(1, eTeam::Blue), eCheerResult::CanCheer);
  EXPECT_EQ(war.CanCheer(2, eTeam::Blue), eCheerResult::BattleNotFound);
}

TEST_F(WarTest, BattleFromSnapshotEndsAsOnServer) {
  Add(eTeam::Red);
  war.AddBeast(2, kOpenGround, 10, eBeastType::BeastB);
  war.AddBeastBattle(1, room, 2, 0);
  War restored([this] { return now; });
  restored.Restore(war.GetBytes());
  // The link from the beast to its battle has to survive the snapshot, or settling could not
  // remove the beast.
  EXPECT_EQ(restored.beasts.at(2)->battleId, 1);

  from_server::BattleInfoEnd end;
  end.battleId = 1;
  end.winner = eTeam::Red;
  EXPECT_EQ(SettleBattle(restored, end).result, eMapObjResult::KilledMonster);
  EXPECT_EQ(restored.TeamOf(eTeam::Red).holdingMaterials.materialB, 2);
  EXPECT_THAT(restored.beasts, testing::IsEmpty());
}

TEST_F(WarTest, SnapshotKeepsSideOfAttackerWhoLeft) {
  Add(eTeam::Blue);
  Add(eTeam::Blue);
  war.AddFacilityBattle(1, room, Find(Type::Shrine).facilityId, 0);
  war.JoinToBattle(1, 1);
  war.BattleLeave(1, 0, {});
  // The attacker is now gone from the player list, so his side can no longer be looked up there
  // and must come from the battle itself.
  war.RemovePlayer(0);

  War restored([this] { return now; });
  restored.Restore(war.GetBytes());
  EXPECT_EQ(restored.GetBattle(1)->battleMasterTeam, eTeam::Blue);
  EXPECT_TRUE(restored.GetBytes() == war.GetBytes());

  // A Red player takes number 0. Deriving the side from that number would now give the wrong team.
  war.AddNewPlayer(0, support::WarSpec(9), eTeam::Red, false);
  restored.Restore(war.GetBytes());
  EXPECT_EQ(restored.GetBattle(1)->battleMasterTeam, eTeam::Blue) << "an enemy has the attacker's slot now";
}

TEST_F(WarTest, SnapshotHasExpectedSizeAndRelativeTimes) {
  const size_t empty = war.GetBytes().size();
  Add(eTeam::Red);
  EXPECT_EQ(war.GetBytes().size(), empty - 1 + 167 + 4);
  const int castle = Construct(Type::Castle, eTeam::Blue, kOpenGround).facilityId;
  war.AddFacilityBattle(1, room, castle, 0);
  // The 170 is the net gain for one player from the check above: 167 + 4 - 1.
  EXPECT_EQ(war.GetBytes().size(), empty + 170 + (56 + 4) + (104 + 4));

  Pass(2.5);
  const auto snapshot = war.GetBytes();
  // This clock runs 100 seconds ahead. The castle still has 10 - 2.5 = 7.5 seconds left after
  // restoring, so snapshots carry remaining times and not points on the sender's clock.
  War late([this] { return now.AddSeconds(100); });
  late.Restore(snapshot);
  EXPECT_EQ(late.GetFacility(castle)->RemainInvincibleSeconds(), 7.5);
  EXPECT_THROW(late.Restore(snapshot.substr(0, snapshot.size() - 1)), engine::FormatError);

  war.RemoveFacility(castle);
  EXPECT_NO_THROW(late.Restore(war.GetBytes())) << "a battle whose target was destroyed by another";

  // The server may still name a destroyed target.
  const std::string id{static_cast<char>(castle), 0, 0, 0}, unknown{99, 0, 0, 0};
  auto foreign = snapshot;
  // Replaces the last occurrence, which is the battle's reference to its target; the castle's own
  // entry keeps its id.
  foreign.replace(foreign.rfind(id), id.size(), unknown);
  late.Restore(foreign);
  EXPECT_FALSE(late.GetBattle(1)->facility);
}

TEST_F(WarTest, ResultRanksByPointsThenTimeThenId) {
  for (int i = 0; i < 4; ++i) Add(eTeam::Red);
  // Entries hold side, player number, points and time. Player 0 leads with 9 points. Among those
  // with 5, time 20 beats 30, and ids 102 and 103 settle the remaining tie.
  const WarResult result(
      war, {.scores = {1, 2},
            .contributions = {
                {eTeam::Red, 3, 5, 20}, {eTeam::Red, 2, 5, 20}, {eTeam::Red, 1, 5, 30}, {eTeam::Red, 0, 9, 40}}});
  EXPECT_FLOAT_EQ(result.redShare, 33.33f);
  EXPECT_FLOAT_EQ(result.blueShare, 66.67f);
  std::vector<uint64_t> ids;
  for (const auto& entry : result.contributions) ids.push_back(entry.playerId);
  EXPECT_THAT(ids, testing::ElementsAre(100, 102, 103, 101));
  // With no scores at all the share is split evenly instead of dividing by zero.
  EXPECT_EQ(WarResult(war, {}).redShare, 50);
}

TEST_F(WarTest, LogListsPlayersAndFacilities) {
  Add(eTeam::Red);
  EXPECT_THAT(
      WarLog(war),
      HasSubstr("Players - All : 40 / Red : 1 / Blue : 0\nNo.0 / Field / Red / NowPos (905, 905) / Hp:Mp 1000:100"));
  // Cell 45150 is column 150 of row 150, as a row has 300 cells.
  EXPECT_THAT(WarLog(war), HasSubstr(" - 5 (Shrine)  cellId=45150 / team=None"));
}

}  // namespace
}  // namespace gvg
