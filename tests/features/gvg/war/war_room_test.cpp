#include "world/war/war_room.h"

#include "features/gvg/war/war_test.h"

namespace gvg {
namespace {

// The server's own rules, with a Red player and a Blue one.
struct WarRoomTest : testing::Test {
  WarRoomTest() {
    for (const uint64_t id : {7, 8}) room.Join(support::WarSpec(id));
    Play(1);
  }

  void Play(int seconds) {
    for (int step = 0; step < seconds * kFrameRate; ++step) {
      now = now.AddSeconds(1.0 / kFrameRate);
      room.Step();
    }
  }
  int Mill() const {
    const auto isMill = [](const auto& entry) { return entry.second->mapObjType == eMapObjType::Lumber; };
    return std::ranges::find_if(room.Model().facilities, isMill)->first;
  }
  // Red attacks it; the battle's realtime room.
  std::string Attack(int facilityId) {
    const Pos mill = GetPosFromCellId(room.Model().GetFacility(facilityId)->cellId);
    room.Handle(0, ToFrame(to_server::FieldTap{mill - Pos{60, 60}}));
    Play(60);
    room.Handle(0, ToFrame(to_server::FacilityBattleStart{facilityId}));
    return room.Model().battles.begin()->second->multiplayRoomId;
  }
  template <class Frame>
  int Sent() const {
    return static_cast<int>(std::ranges::count(sent, Frame::kId));
  }

  const support::SampleWarTables tables;
  engine::DateTime now = support::kWarStart;
  std::vector<eCom> sent;
  world::WarRoom room{1,
                      {.secondsToStart = 0},
                      [this] { return now; },
                      [this](const std::string& frame, const auto&) { sent.push_back(CommandOf(frame)); }};
};

TEST_F(WarRoomTest, ALostFightForANeutralBuildingWinsItForNobody) {
  const int mill = Mill();
  const auto battle = Attack(mill);
  const int score = room.Model().TeamOf(eTeam::Blue).battleScore;
  room.OnBattle(battle, false);
  EXPECT_EQ(room.Model().GetFacility(mill)->occupiedTeam, eTeam::None);
  EXPECT_EQ(room.Model().TeamOf(eTeam::Blue).battleScore, score);
  EXPECT_TRUE(room.Model().GetPlayer(0)->IsDead());
}

TEST_F(WarRoomTest, AWinnerKeepsWhatTheBattleLeft) {
  const auto battle = Attack(Mill());
  room.OnBattle(battle, true, {{7, {{0.5f, 0.25f}, {}, {0, 1}}}});
  const auto& lines = room.Model().GetPlayer(0)->deck.GetBasicStatuses();
  EXPECT_EQ(lines[0].hp.current, 500);
  EXPECT_EQ(lines[0].mp.current, 25);
  EXPECT_TRUE(lines[2].IsDead());
}

TEST_F(WarRoomTest, AnArtilleryFiresIntoItsSidesBattlesNearby) {
  room.battleSeconds = 60;
  const int mill = Mill();
  Attack(mill);
  auto& war = const_cast<War&>(room.Model());
  war.AddFacility({.facilityId = 900,
                   .cellId = war.GetFacility(mill)->cellId + 6,
                   .type = eMapObjType::Artillery,
                   .team = eTeam::Blue});
  Play(12);
  EXPECT_EQ(Sent<from_server::ArtilleryShoot>(), 0) << "nobody of its side fights there";
  war.GetFacility(900)->occupiedTeam = eTeam::Red;
  Play(2);
  EXPECT_EQ(Sent<from_server::ArtilleryShoot>(), 1);
}

TEST_F(WarRoomTest, ABattleThatOutlivesTheWarDecidesNothing) {
  std::vector<eTeam> winners;
  room.onEnd = [&](const from_server::WarEnd& end) { winners.push_back(end.winner); };
  room.Meet(1, 0);
  room.End(eWarEndReason::TimeUp, eTeam::Red);
  room.OnBattle(room.Model().battles.begin()->second->multiplayRoomId, true);
  EXPECT_THAT(winners, testing::ElementsAre(eTeam::Red));
}

TEST_F(WarRoomTest, WhoeverIsLeftAloneWinsTheDuel) {
  room.Meet(1, 0);
  room.Disconnect(1);
  EXPECT_FALSE(room.Model().GetPlayer(0)->IsDead());
  EXPECT_EQ(room.Model().GetPlayer(0)->battleId, kNoneBattleId);
  EXPECT_TRUE(room.Model().battles.empty());
}

}  // namespace
}  // namespace gvg
