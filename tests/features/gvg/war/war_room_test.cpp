#include "world/war/war_room.h"

#include "features/gvg/war/war_test.h"
#include "pmaster/gvg.pb.h"
#include "world/war/war_bot.h"

namespace gvg {
namespace {

// The server's rules, with five players on each side. Players with even numbers are Red.
struct WarRoomTest : testing::Test {
  WarRoomTest() {
    for (uint64_t id = 7; id < 17; ++id) room.Join(support::WarSpec(id));
    Play(1);
  }

  void Play(int seconds) {
    for (int step = 0; step < seconds * kFrameRate; ++step) {
      now = now.AddSeconds(1.0 / kFrameRate);
      room.Step();
    }
  }
  int Find(eMapObjType type, eTeam team) const {
    const auto isWanted = [=](const auto& entry) {
      return entry.second->mapObjType == type && entry.second->occupiedTeam == team;
    };
    return std::ranges::find_if(room.Model().facilities, isWanted)->first;
  }
  int Mill() const { return Find(eMapObjType::Lumber, eTeam::None); }
  void GoTo(int facilityId, std::initializer_list<int> players) {
    const Pos place = GetPosFromCellId(room.Model().GetFacility(facilityId)->cellId);
    for (const int number : players) room.Handle(number, ToFrame(to_server::FieldTap{place - Pos{60, 60}}));
    Play(60);
  }
  // Attacks a facility and returns the name of the battle's realtime room.
  std::string Attack(int facilityId, int playerNo = 0) {
    GoTo(facilityId, {playerNo});
    room.Handle(playerNo, ToFrame(to_server::FacilityBattleStart{facilityId}));
    return room.Model().GetBattle(room.Model().GetPlayer(playerNo)->battleId)->multiplayRoomId;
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

TEST_F(WarRoomTest, LostBattleForNeutralBuildingLeavesItNeutral) {
  const int mill = Mill();
  const auto battle = Attack(mill);
  const int score = room.Model().TeamOf(eTeam::Blue).battleScore;
  room.OnBattle(battle, false);
  EXPECT_EQ(room.Model().GetFacility(mill)->occupiedTeam, eTeam::None);
  EXPECT_EQ(room.Model().TeamOf(eTeam::Blue).battleScore, score);
  EXPECT_TRUE(room.Model().GetPlayer(0)->IsDead());
}

TEST_F(WarRoomTest, WinnerKeepsRemainingHp) {
  const auto battle = Attack(Mill());
  room.OnBattle(battle, true, {.players = {{7, {{0, {0.5f, 0.25f}}, {1, {}}, {2, {0, 1}}}}}});
  const auto& lines = room.Model().GetPlayer(0)->deck.GetBasicStatuses();
  EXPECT_EQ(lines[0].hp.current, 500);
  EXPECT_EQ(lines[0].mp.current, 25);
  EXPECT_TRUE(lines[2].IsDead());
}

TEST_F(WarRoomTest, CharacterTakenOutOfDeckAndPutBackIsNotHealed) {
  auto others = support::WarSpec(7);
  const int place = others.parameters.back().index;
  others.parameters.pop_back();
  room.OnBattle(Attack(Mill()), true, {.players = {{7, {{0, {1, 1}}, {place, {0.25f, 1}}}}}});
  for (const auto& spec : {others, support::WarSpec(7)}) room.Join(spec);
  EXPECT_EQ(room.Model().GetPlayer(0)->deck.GetBasicStatuses()[place].hp.Rate(), 0.25f);
}

TEST_F(WarRoomTest, BuildingKeepsDamageOfBattle) {
  const int mill = Mill();
  const Facility& facility = *room.Model().GetFacility(mill);
  const auto battle = Attack(mill);
  EXPECT_EQ(room.MonstersIn(battle), 1);
  room.OnBattle(battle, {}, {.players = {{7, {{0, {0.5f, 1}}, {1, {}}, {2, {}}}}}, .monsters = 0.75f});
  EXPECT_EQ(facility.hp, std::ceil(facility.maxHp * 0.75f));
  EXPECT_EQ(room.Model().GetPlayer(0)->deck.GetBasicStatuses()[0].hp.current, 500);
  room.OnBattle(battle, false, {.monsters = 0.25f});
  EXPECT_EQ(facility.hp, std::ceil(facility.maxHp * 0.25f));
  EXPECT_NEAR(room.MonstersIn(Attack(mill, 2)), 0.25f, 0.01f);
}

TEST_F(WarRoomTest, GivingUpIsDefeatWhileCompanionsFightOn) {
  room.battleSeconds = 1000;
  const int mill = Mill();
  GoTo(mill, {2});
  Attack(mill);
  room.Handle(2, ToFrame(to_server::BattleJoin{.facilityId = mill}));
  room.Handle(0, ToFrame(to_server::BattleExit{}));
  EXPECT_EQ(room.Model().GetPlayer(0)->state, ePlayerState::Dead);
  EXPECT_GT(room.Model().GetPlayer(0)->deathPenaltySec, 0);
  EXPECT_EQ(room.Model().GetPlayer(2)->state, ePlayerState::Battle);
  room.Handle(2, ToFrame(to_server::BattleExit{}));
  EXPECT_EQ(room.Model().GetPlayer(2)->state, ePlayerState::Dead);
  EXPECT_TRUE(room.Model().battles.empty());
}

TEST_F(WarRoomTest, LeavingRunningBattleIsDefeat) {
  room.battleSeconds = 1000;
  for (const bool isFought : {false, true}) {
    const int playerNo = isFought ? 2 : 0;
    const auto battle = Attack(Mill(), playerNo);
    if (isFought)
      room.OnBattle(battle, {}, {.players = {{7 + uint64_t(playerNo), {{0, {0.1f, 1}}, {1, {0.1f, 1}}, {2, {}}}}}});
    room.Disconnect(playerNo);
    EXPECT_EQ(room.Model().GetPlayer(playerNo)->state, isFought ? ePlayerState::Dead : ePlayerState::Field);
    EXPECT_TRUE(room.Model().battles.empty());
  }
}

TEST_F(WarRoomTest, PlayerDisconnectedBetweenVictoryAndFieldCanActAgain) {
  const auto battle = Attack(Mill());
  room.OnBattle(battle, true, {.players = {{7, {{0, {1, 1}}, {1, {1, 1}}, {2, {1, 1}}}}}});
  ASSERT_EQ(room.Model().GetPlayer(0)->state, ePlayerState::Battle) << "until the client shows the field";
  room.Disconnect(0);
  EXPECT_EQ(room.Model().GetPlayer(0)->state, ePlayerState::Field);
}

TEST_F(WarRoomTest, BattleThatItsPlayersDontEnterIsVoid) {
  const int mill = Mill();
  Attack(mill);
  Play(60);
  EXPECT_EQ(room.Model().GetFacility(mill)->occupiedTeam, eTeam::None);
  EXPECT_EQ(room.Model().GetPlayer(0)->state, ePlayerState::Field);
  EXPECT_TRUE(room.Model().battles.empty());
}

TEST_F(WarRoomTest, CheerSupportsBattleOnce) {
  room.battleSeconds = 1000;
  const auto battle = Attack(Mill());
  EXPECT_FALSE(room.TakeSupport(battle, eTeam::Red));
  room.Handle(2, ToFrame(to_server::BattleCheer{room.Model().GetPlayer(0)->battleId}));
  ASSERT_EQ(Sent<from_server::BattleCheer>(), 1);
  EXPECT_FALSE(room.TakeSupport(battle, eTeam::Blue));
  EXPECT_TRUE(room.TakeSupport(battle, eTeam::Red));
  EXPECT_FALSE(room.TakeSupport(battle, eTeam::Red));
}

TEST_F(WarRoomTest, EndOfFortressBoostIsToldOnce) {
  const int fortress = Find(eMapObjType::Fortress, eTeam::Blue);
  Play(120);  // until the invincibility ends
  room.OnBattle(Attack(fortress), true);
  const int told = Sent<from_server::PushMessage>();
  Play(static_cast<int>(room.Model().gvgBattleFieldContents->fortress_boost_time()) + 2);
  EXPECT_EQ(Sent<from_server::PushMessage>(), told + 1);
}

TEST_F(WarRoomTest, FacilityTakenInAnotherBattleIsNotTakenAgain) {
  room.battleSeconds = 1000;
  const int mill = Mill();
  const auto first = Attack(mill), second = Attack(mill, 2);
  room.OnBattle(first, true);
  const auto& facility = *room.Model().GetFacility(mill);
  EXPECT_EQ(facility.occupiedTeam, eTeam::Red);
  room.OnBattle(second, true);
  EXPECT_EQ(facility.hp, facility.maxHp);
  EXPECT_FALSE(room.Model().GetPlayer(2)->IsDead()) << "it has won all the same";
}

TEST_F(WarRoomTest, FallenFortressIsInvincibleForOtherAttackers) {
  room.battleSeconds = 1000;
  const int fortress = Find(eMapObjType::Fortress, eTeam::Blue);
  Play(120);  // until the invincibility ends
  const auto first = Attack(fortress), second = Attack(fortress, 2);
  room.OnBattle(first, true);
  room.OnBattle(second, true);
  EXPECT_EQ(room.Model().GetFacility(fortress)->reviveCount, 1);
  EXPECT_EQ(room.Model().state, eWarState::War);
}

TEST_F(WarRoomTest, JoinFindsBattleWithFreePlace) {
  room.battleSeconds = 1000;
  const int mill = Mill();
  GoTo(mill, {2, 4, 6, 8});
  Attack(mill);
  for (const int number : {2, 4}) room.Handle(number, ToFrame(to_server::BattleJoin{.facilityId = mill}));
  const auto second = Attack(mill, 6);
  room.Handle(8, ToFrame(to_server::BattleJoin{.facilityId = mill}));
  EXPECT_EQ(room.Model().FindBattle(room.Model().GetPlayer(8)->battleId)->multiplayRoomId, second);
}

TEST_F(WarRoomTest, ReleasedStickLeavesPlayerWhereClientShowsThem) {
  const Player& player = *room.Model().GetPlayer(0);
  room.Handle(0, ToFrame(to_server::VirtualStick{4, player.nowPos}));
  Play(2);
  const struct {
    Pos ahead;
    bool isBelieved;
  } cases[] = {{{12, 0}, true}, {{400, 0}, false}};
  for (const auto& c : cases) {
    const Pos before = player.nowPos;
    room.Handle(0, ToFrame(to_server::VirtualStick{kVirtualStickOff, before + c.ahead}));
    Play(1);
    EXPECT_EQ(player.nowPos, c.isBelieved ? before + c.ahead : before);
  }
}

TEST_F(WarRoomTest, ArtilleryFiresIntoNearbyBattlesOfItsSide) {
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

TEST_F(WarRoomTest, BattleThatOutlivesWarHasNoEffect) {
  std::vector<eTeam> winners;
  room.onEnd = [&](const from_server::WarEnd& end) { winners.push_back(end.winner); };
  room.Meet(1, 0);
  room.End(eWarEndReason::TimeUp, eTeam::Red);
  room.OnBattle(room.Model().battles.begin()->second->multiplayRoomId, true);
  EXPECT_THAT(winners, testing::ElementsAre(eTeam::Red));
}

TEST_F(WarRoomTest, LastPlayerInDuelWins) {
  room.Meet(1, 0);
  room.Disconnect(1);
  EXPECT_FALSE(room.Model().GetPlayer(0)->IsDead());
  EXPECT_EQ(room.Model().GetPlayer(0)->battleId, kNoneBattleId);
  EXPECT_TRUE(room.Model().battles.empty());
}

TEST_F(WarTest, BotLeavesPlayerAloneAfterBattle) {
  Player &own = Add(eTeam::Red), &other = Add(eTeam::Blue);
  for (Player* const player : {&own, &other}) Place(*player, GetPosFromCellId(kOpenGround));
  world::WarBot bot(own.playerNo);
  other.state = ePlayerState::Battle;
  int seconds = 0;
  for (std::optional<std::string> order; !order || CommandOf(*order) != eCom::HealthCheck; ++seconds) {
    ASSERT_LT(seconds, 60);
    Step(kFrameRate);
    order = bot.Decide(war);
    other.state = ePlayerState::Field;
  }
  EXPECT_GT(seconds, 5);
}

}  // namespace
}  // namespace gvg
