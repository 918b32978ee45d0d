#include "world/war/war_rules.h"

#include "features/gvg/war/rules/war_texts.h"
#include "features/gvg/war/war_test.h"
#include "pmaster/gvg.pb.h"
#include "realtime/service/properties.h"
#include "realtime/service/room.h"
#include "world/war/war_bot.h"

namespace gvg {
namespace {

// The server's rules, with five players on each side. Players with even numbers are Red.
struct WarRulesTest : support::SampleWarTables, testing::Test, support::SampleWar {
  WarRulesTest() : SampleWar({7, 8, 9, 10, 11, 12, 13, 14, 15, 16}) {}

  template <class Frame>
  int Sent() const {
    return static_cast<int>(std::ranges::count(sent, Frame::kId));
  }
};

TEST_F(WarRulesTest, LostBattleForNeutralBuildingLeavesItNeutral) {
  const int mill = Mill();
  const auto battle = Attack(mill);
  const int score = Model().TeamOf(eTeam::Blue).battleScore;
  battle->End(false, {});
  EXPECT_EQ(Model().GetFacility(mill)->occupiedTeam, eTeam::None);
  EXPECT_EQ(Model().TeamOf(eTeam::Blue).battleScore, score);
  EXPECT_TRUE(Model().GetPlayer(0)->IsDead());
}

TEST_F(WarRulesTest, WinnerKeepsRemainingHp) {
  const auto battle = Attack(Mill());
  battle->End(true, {.players = {{7, {{0, {0.5f, 0.25f}}, {1, {}}, {2, {0, 1}}}}}});
  const auto& lines = Model().GetPlayer(0)->deck.GetBasicStatuses();
  EXPECT_EQ(lines[0].hp.current, 500);
  EXPECT_EQ(lines[0].mp.current, 25);
  EXPECT_TRUE(lines[2].IsDead());
}

TEST_F(WarRulesTest, CharacterTakenOutOfDeckAndPutBackIsNotHealed) {
  auto others = support::WarSpec(7);
  const int place = others.parameters.back().index;
  others.parameters.pop_back();
  Attack(Mill())->End(true, {.players = {{7, {{0, {1, 1}}, {place, {0.25f, 1}}}}}});
  for (const auto& spec : {others, support::WarSpec(7)}) rules.Join(spec);
  EXPECT_EQ(Model().GetPlayer(0)->deck.GetBasicStatuses()[place].hp.Rate(), 0.25f);
}

TEST_F(WarRulesTest, BuildingKeepsDamageOfBattle) {
  const int mill = Mill();
  const Facility& facility = *Model().GetFacility(mill);
  const auto battle = Attack(mill);
  EXPECT_EQ(battle->MonstersLeft(), 1);
  battle->Report({.players = {{7, {{0, {0.5f, 1}}, {1, {}}, {2, {}}}}}, .monsters = 0.75f});
  EXPECT_EQ(facility.hp, std::ceil(facility.maxHp * 0.75f));
  EXPECT_EQ(Model().GetPlayer(0)->deck.GetBasicStatuses()[0].hp.current, 500);
  battle->End(false, {.monsters = 0.25f});
  EXPECT_EQ(facility.hp, std::ceil(facility.maxHp * 0.25f));
  EXPECT_NEAR(Attack(mill, 2)->MonstersLeft(), 0.25f, 0.01f);
}

TEST_F(WarRulesTest, GivingUpIsDefeatWhileCompanionsFightOn) {
  rules.battleSeconds = 1000;
  const int mill = Mill();
  GoTo(mill, {2});
  const auto battle = Attack(mill);
  rules.Handle(2, ToFrame(to_server::BattleJoin{.facilityId = mill}));
  battle->Report({.players = {{7, {{0, {1, 1}}}}, {9, {{0, {1, 1}}}}}});
  rules.Handle(0, ToFrame(to_server::BattleExit{}));
  EXPECT_EQ(Model().GetPlayer(0)->state, ePlayerState::Dead);
  EXPECT_GT(Model().GetPlayer(0)->deathPenaltySec, 0);
  EXPECT_EQ(Model().GetPlayer(2)->state, ePlayerState::Battle);
  rules.Handle(2, ToFrame(to_server::BattleExit{}));
  EXPECT_EQ(Model().GetPlayer(2)->state, ePlayerState::Dead);
  EXPECT_TRUE(Model().battles.empty());
}

TEST_F(WarRulesTest, LeavingRunningBattleIsDefeat) {
  rules.battleSeconds = 1000;
  for (const bool isFought : {false, true}) {
    const int playerNo = isFought ? 2 : 0;
    const auto battle = Attack(Mill(), playerNo);
    if (isFought) battle->Report({.players = {{7 + uint64_t(playerNo), {{0, {0.1f, 1}}, {1, {0.1f, 1}}, {2, {}}}}}});
    rules.Disconnect(playerNo);
    EXPECT_EQ(Model().GetPlayer(playerNo)->state, isFought ? ePlayerState::Dead : ePlayerState::Field);
    EXPECT_TRUE(Model().battles.empty());
  }
}

TEST_F(WarRulesTest, PlayerWhoReturnsFromTheLastBattleIsNotDefeatedInTheNext) {
  rules.battleSeconds = 1000;
  rules.Meet(1, 0);
  rules.Handle(0, ToFrame(to_server::BattleExit{}));
  EXPECT_EQ(Model().GetPlayer(0)->state, ePlayerState::Field);
}

TEST_F(WarRulesTest, WinnerIsAwayUntilTheirClientShowsTheFieldAlsoIfTheOpponentHangsUp) {
  rules.Meet(1, 0);
  FightOf(0)->Report({.players = {{7, {{0, {0.5f, 1}}, {1, {1, 1}}, {2, {}}}}, {8, {{0, {1, 1}}}}}});
  rules.Disconnect(1);
  const Player& winner = *Model().GetPlayer(0);
  EXPECT_EQ(winner.state, ePlayerState::Battle);
  EXPECT_EQ(winner.deck.GetBasicStatuses()[0].hp.current, 500);
  rules.Handle(0, ToFrame(to_server::BattleExit{}));
  EXPECT_EQ(winner.state, ePlayerState::Field);
}

TEST_F(WarRulesTest, PlayerWhoJoinsABattleEntersItsRoomOnceItHasBegun) {
  rules.battleSeconds = 1000;
  const auto battle = Attack(Mill());
  Change().JoinToBattle(battle->Battle().battleId, 2);
  EXPECT_TRUE(battle->Admits(7));
  EXPECT_FALSE(battle->Admits(9));
  battle->Report({.players = {{7, {{0, {1, 1}}}}}});
  EXPECT_TRUE(battle->Admits(9));
}

TEST_F(WarRulesTest, PlayerOnTheWayIntoABattleIsFreeWhenItEnds) {
  rules.battleSeconds = 1000;
  for (const bool isWon : {false, true}) {
    const int attacker = isWon ? 4 : 0;
    const auto battle = Attack(Mill(), attacker);
    Change().JoinToBattle(battle->Battle().battleId, 2);
    battle->End(isWon, {.players = {{7 + uint64_t(attacker), {{0, {1, 1}}}}}});
    EXPECT_EQ(Model().GetPlayer(attacker)->IsDead(), !isWon);
    EXPECT_EQ(Model().GetPlayer(2)->state, ePlayerState::Field) << isWon;
  }
}

TEST_F(WarRulesTest, PlayerDisconnectedBetweenVictoryAndFieldCanActAgain) {
  const auto battle = Attack(Mill());
  battle->End(true, {.players = {{7, {{0, {1, 1}}, {1, {1, 1}}, {2, {1, 1}}}}}});
  ASSERT_EQ(Model().GetPlayer(0)->state, ePlayerState::Battle) << "until the client shows the field";
  rules.Disconnect(0);
  EXPECT_EQ(Model().GetPlayer(0)->state, ePlayerState::Field);
}

TEST_F(WarRulesTest, BattleThatItsPlayersDontEnterIsVoid) {
  const int mill = Mill();
  Attack(mill);
  Play(60);
  EXPECT_EQ(Model().GetFacility(mill)->occupiedTeam, eTeam::None);
  EXPECT_EQ(Model().GetPlayer(0)->state, ePlayerState::Field);
  EXPECT_TRUE(Model().battles.empty());
}

TEST_F(WarRulesTest, PlayerDoesntWaitLongForAnOpponentWhoDoesntEnter) {
  rules.Meet(0, 1);
  Play(8);  // a client with a slow line may need that long
  EXPECT_EQ(Model().battles.size(), 1u);
  Play(5);
  EXPECT_TRUE(Model().battles.empty());
  for (const int playerNo : {0, 1}) EXPECT_EQ(Model().GetPlayer(playerNo)->state, ePlayerState::Field) << playerNo;
}

TEST_F(WarRulesTest, CheerSupportsBattleOnce) {
  rules.battleSeconds = 1000;
  const int mill = Mill();
  GoTo(mill, {2});
  const auto battle = Attack(mill);
  EXPECT_FALSE(battle->TakeSupport(eTeam::Red));
  rules.Handle(2, ToFrame(to_server::BattleCheer{Model().GetPlayer(0)->battleId}));
  ASSERT_EQ(Sent<from_server::BattleCheer>(), 1);
  EXPECT_FALSE(battle->TakeSupport(eTeam::Blue));
  EXPECT_TRUE(battle->TakeSupport(eTeam::Red));
  EXPECT_FALSE(battle->TakeSupport(eTeam::Red));
}

TEST_F(WarRulesTest, EndOfFortressBoostIsToldOnce) {
  const int fortress = Find(eMapObjType::Fortress, eTeam::Blue);
  Play(120);  // until the invincibility ends
  Attack(fortress)->End(true, {});
  const int told = Sent<from_server::PushMessage>();
  Play(static_cast<int>(Model().gvgBattleFieldContents->fortress_boost_time()) + 2);
  EXPECT_EQ(Sent<from_server::PushMessage>(), told + 1);
}

TEST_F(WarRulesTest, BeastsReturnAfterTheirCoolTime) {
  const BeastInfo& beast = Model().beastInfos[0];
  Play(beast.delaySec);
  Change().KilledBeast(beast.id, eTeam::Red);
  Play(beast.coolTime - 1);
  EXPECT_FALSE(Model().beasts.contains(beast.id));
  Play(1);
  EXPECT_TRUE(Model().beasts.contains(beast.id));
}

TEST_F(WarRulesTest, FacilityTakenInAnotherBattleIsNotTakenAgain) {
  rules.battleSeconds = 1000;
  const int mill = Mill();
  const auto first = Attack(mill), second = Attack(mill, 2);
  second->Report({});
  first->End(true, {});
  const auto& facility = *Model().GetFacility(mill);
  EXPECT_EQ(facility.occupiedTeam, eTeam::Red);
  second->End(true, {});
  EXPECT_EQ(facility.hp, facility.maxHp);
  EXPECT_FALSE(Model().GetPlayer(2)->IsDead()) << "it has won all the same";
  for (const int playerNo : {0, 2}) {
    sent.clear();
    rules.Handle(playerNo, ToFrame(to_server::BattleExit{}));
    EXPECT_EQ(Sent<from_server::PushMessage>(), playerNo == 2 ? 1 : 0) << "whose battle was in vain";
  }
}

TEST_F(WarRulesTest, FortressLosesOneLifeToAttacksAtTheSameTime) {
  rules.battleSeconds = 1000;
  const int fortress = Find(eMapObjType::Fortress, eTeam::Blue);
  Play(120);  // until the invincibility ends
  const auto first = Attack(fortress), second = Attack(fortress, 2);
  second->Report({});
  first->End(true, {});
  Play(150);  // until it can be attacked again
  second->End(true, {});
  EXPECT_EQ(Model().GetFacility(fortress)->reviveCount, 1);
  EXPECT_EQ(Model().state, eWarState::War);
}

TEST_F(WarRulesTest, JoinFindsBattleWithFreePlace) {
  rules.battleSeconds = 1000;
  const int mill = Mill();
  GoTo(mill, {2, 4, 6, 8});
  Attack(mill);
  for (const int number : {2, 4}) rules.Handle(number, ToFrame(to_server::BattleJoin{.facilityId = mill}));
  const auto second = Attack(mill, 6);
  rules.Handle(8, ToFrame(to_server::BattleJoin{.facilityId = mill}));
  EXPECT_EQ(FightOf(8), second);
}

TEST_F(WarRulesTest, ReleasedStickLeavesPlayerWhereClientShowsThem) {
  const Player& player = *Model().GetPlayer(0);
  rules.Handle(0, ToFrame(to_server::VirtualStick{4, player.nowPos}));
  Play(2);
  const struct {
    Pos ahead;
    bool isBelieved;
  } cases[] = {{{12, 0}, true}, {{400, 0}, false}};
  for (const auto& c : cases) {
    const Pos before = player.nowPos;
    rules.Handle(0, ToFrame(to_server::VirtualStick{kVirtualStickOff, before + c.ahead}));
    Play(1);
    EXPECT_EQ(player.nowPos, c.isBelieved ? before + c.ahead : before);
  }
}

TEST_F(WarRulesTest, ArtilleryFiresIntoNearbyBattlesOfItsSide) {
  rules.battleSeconds = 60;
  const int mill = Mill();
  Attack(mill);
  auto& war = const_cast<War&>(Model());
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

TEST_F(WarRulesTest, PlayersActOnlyOnWhatTheySee) {
  rules.battleSeconds = 1000;
  const int mill = Mill(), cell = Model().GetFacility(mill)->cellId;
  Change().AddFacility({.facilityId = 900, .cellId = cell - 6, .type = eMapObjType::Artillery, .team = eTeam::Red});
  const int battle = Attack(mill, 2)->Battle().battleId;
  const std::string orders[] = {ToFrame(to_server::ArtilleryShoot{900, battle}),
                                ToFrame(to_server::BattleCheer{battle}), ToFrame(to_server::Dismantle{900})};
  const auto obeyed = [&] {
    const int before = static_cast<int>(std::ssize(sent));
    for (const auto& order : orders) rules.Handle(0, order);
    return static_cast<int>(std::ssize(sent)) - before;
  };
  EXPECT_EQ(obeyed(), 0);
  Change().GetPlayer(0)->nowPos = Model().GetPlayer(2)->nowPos;
  EXPECT_EQ(obeyed(), 3);
}

// Clients offer its battles as soon as the building is in view.
TEST_F(WarRulesTest, BattleCanBeJoinedFromBehindItsBuilding) {
  rules.battleSeconds = 1000;
  const int mill = Mill();
  const auto& battle = Attack(mill, 2)->Battle();
  Player& helper = *Change().GetPlayer(0);
  const Pos building = GetPosFromCellId(Model().GetFacility(mill)->cellId);
  helper.nowPos =
      PosUtil::MovedPos(building, building + building - battle.battleFieldPos, helper.CurrentViewLength() - 1);
  ASSERT_GT(PosUtil::Distance(helper.nowPos, battle.battleFieldPos), helper.CurrentViewLength());
  rules.Handle(0, ToFrame(to_server::BattleCheer{battle.battleId}));
  EXPECT_EQ(Sent<from_server::BattleCheer>(), 1);
  rules.Handle(0, ToFrame(to_server::BattleJoin{.facilityId = mill}));
  EXPECT_EQ(helper.battleId, battle.battleId);
}

TEST_F(WarRulesTest, BotsLeaveTimeToDefendABuilding) {
  rules.botCount = static_cast<int>(Model().players.size());
  for (const eTeam owner : {eTeam::None, eTeam::Blue}) {
    const int mill = Mill();
    Change().GetFacility(mill)->occupiedTeam = owner;
    Attack(mill);
    Play(25);
    EXPECT_EQ(Model().GetFacility(mill)->occupiedTeam, owner == eTeam::None ? eTeam::Red : owner);
    Play(10);
    EXPECT_EQ(Model().GetFacility(mill)->occupiedTeam, eTeam::Red);
  }
}

// Players may defend a building after its monsters have fallen.
TEST_F(WarRulesTest, BuildingStandsUntilItsAttackersHaveWon) {
  rules.battleSeconds = 1000;
  for (const bool isTaken : {false, true}) {
    const int mill = Mill();
    const auto battle = Attack(mill, isTaken ? 2 : 0);
    battle->Report({.monsters = 0});
    battle->End(isTaken, {.monsters = 0});
    const auto& facility = *Model().GetFacility(mill);
    EXPECT_EQ(facility.hp, isTaken ? facility.maxHp : 1);
    EXPECT_EQ(facility.occupiedTeam, isTaken ? eTeam::Red : eTeam::None);
  }
}

TEST_F(WarRulesTest, BattleThatOutlivesWarHasNoEffect) {
  std::vector<eTeam> winners;
  rules.onEnd = [&](const from_server::WarEnd& end) { winners.push_back(end.winner); };
  rules.Meet(1, 0);
  const auto fight = FightOf(0);
  rules.End(eWarEndReason::TimeUp, eTeam::Red);
  fight->End(true, {});
  EXPECT_THAT(winners, testing::ElementsAre(eTeam::Red));
}

TEST_F(WarRulesTest, DuelBeginsOnceTheOpponentsClientAnswers) {
  GoTo(Mill(), {0, 1});
  const auto attack = [this](int secondsUntilAnswer, const std::string& answer) {
    rules.Handle(0, ToFrame(to_server::HealthCheck{1}));
    EXPECT_TRUE(Model().battles.empty());
    Play(secondsUntilAnswer);
    rules.Handle(1, answer);
    return std::ssize(Model().battles);
  };
  EXPECT_EQ(attack(5, ToFrame(to_server::HealthOk{})), 0);
  EXPECT_EQ(attack(1, ToFrame(to_server::Dash{})), 1) << "any command shows that the client is there";
  EXPECT_EQ(Sent<from_server::HealthCheck>(), 2);
}

TEST_F(WarRulesTest, DuelIsVoidIfAPlayerLeavesBeforeItBegins) {
  rules.Meet(1, 0);
  rules.Disconnect(1);
  EXPECT_FALSE(Model().GetPlayer(0)->IsDead());
  EXPECT_EQ(Model().GetPlayer(0)->battleId, kNoneBattleId);
  EXPECT_TRUE(Model().battles.empty());
}

TEST_F(WarRulesTest, HelperWhoLeavesBeforeTheFightDoesntCallItOff) {
  const int mill = Mill();
  const int battleId = Attack(mill, 2)->Battle().battleId;
  Change().GetPlayer(0)->nowPos = Model().GetPlayer(2)->nowPos;
  rules.Handle(0, ToFrame(to_server::BattleJoin{.facilityId = mill}));
  ASSERT_EQ(Model().GetPlayer(0)->battleId, battleId);
  rules.Handle(0, ToFrame(to_server::BattleExit{}));
  EXPECT_EQ(Model().GetPlayer(0)->battleId, kNoneBattleId);
  EXPECT_EQ(Model().GetPlayer(2)->battleId, battleId);
}

TEST_F(WarRulesTest, PlayerWhoCallsOffADuelCantAttackForHalfAMinute) {
  const int mill = Mill();
  const auto isAttacked = [&] {
    rules.Handle(0, ToFrame(to_server::HealthCheck{1}));
    rules.Handle(1, ToFrame(to_server::HealthOk{}));
    return Model().GetPlayer(1)->state == ePlayerState::Battle;
  };
  const std::function<void()> waysOut[] = {[&] { rules.Handle(0, ToFrame(to_server::BattleExit{})); },
                                           [&] { rules.Handle(0, ToFrame(to_server::BattleFailed{})); },
                                           [&] {
                                             rules.Disconnect(0);
                                             rules.Join(support::WarSpec(7));
                                             Change().GetPlayer(0)->nowPos = Model().GetPlayer(1)->nowPos;
                                           }};
  for (const auto& leave : waysOut) {
    GoTo(mill, {0, 1});  // takes a minute
    ASSERT_TRUE(isAttacked());
    leave();
    const int told = Sent<from_server::PushMessage>();
    EXPECT_FALSE(isAttacked());
    EXPECT_EQ(Sent<from_server::PushMessage>(), told + 1);

    rules.Handle(1, ToFrame(to_server::FacilityBattleStart{mill}));
    EXPECT_EQ(Model().GetPlayer(1)->state, ePlayerState::Battle) << "the other is free to fight";
    rules.Handle(1, ToFrame(to_server::BattleExit{}));
  }
}

TEST_F(WarRulesTest, PlayerWhoDoesntComeToADuelCantAttack) {
  using enum realtime::BattleState;
  const struct {
    std::map<std::string, realtime::BattleState> arrived;
    bool mayFirstAttack, maySecondAttack;
  } cases[] = {{{{"8", ReadyInLobby}}, false, true},
               {{{"7", ReadyInLobby}}, true, false},
               {{{"7", ReadyInLobby}, {"8", None}}, true, false},
               {{{"7", ReadyInLobby}, {"8", ReadyInLobby}}, false, true},
               {{}, false, false}};
  const int mill = Mill();
  for (const auto& c : cases) {
    GoTo(mill, {0, 1});
    rules.Meet(0, 1);
    realtime::Room room;
    for (const auto& [userId, state] : c.arrived) {
      room.players.push_back(
          {.userId = userId, .properties = realtime::PlayerProperty::Clear().SetBattleState(state).Properties()});
    }
    FightOf(0)->NoteArrivals(room);
    Play(13);
    for (const auto& [playerNo, mayAttack] : {std::pair(0, c.mayFirstAttack), std::pair(1, c.maySecondAttack)}) {
      ASSERT_EQ(Model().GetPlayer(playerNo)->state, ePlayerState::Field);
      rules.Handle(playerNo, ToFrame(to_server::FacilityBattleStart{mill}));
      EXPECT_EQ(Model().GetPlayer(playerNo)->state == ePlayerState::Battle, mayAttack) << c.arrived.size();
      rules.Handle(playerNo, ToFrame(to_server::BattleExit{}));
    }
  }
}

TEST_F(WarRulesTest, BattleIsCalledOffOnceItsBuildingHasFallen) {
  rules.battleSeconds = 1000;
  auto& war = Change();
  const int mill = Mill();
  const auto build = [&](int id, eMapObjType type) {
    war.AddFacility({.facilityId = id, .cellId = CellId(1030 - id, 130), .type = type, .team = eTeam::Blue});
    return id;
  };
  for (const int target : {mill, build(900, eMapObjType::Wall), build(910, eMapObjType::WatchTower)}) {
    Play(20);  // until the building isn't invincible any more
    const auto first = Attack(target), ahead = Attack(target, 2), begun = Attack(target, 4);
    ASSERT_TRUE(first && ahead && begun) << target;
    begun->Report({.players = {{11, {{0, {1, 1}}}}}});
    war.JoinToBattle(ahead->Battle().battleId, 6);
    const auto before = Model().GetPlayer(2)->deck.GetBasicStatuses();
    const int score = Model().TeamOf(eTeam::Red).battleScore;

    first->End(true, {.players = {{7, {{0, {1, 1}}}}}});
    EXPECT_TRUE(ahead->IsOver());
    for (const int playerNo : {2, 6}) EXPECT_EQ(Model().GetPlayer(playerNo)->state, ePlayerState::Field) << playerNo;
    EXPECT_EQ(Model().GetPlayer(2)->Hp(), before[0].hp.current);
    begun->End(true, {.players = {{11, {{0, {1, 1}}}}}});
    EXPECT_EQ(Model().TeamOf(eTeam::Red).battleScore, score + int(Model().gvgBattleScore->score_pvm())) << target;
    for (const int playerNo : {0, 4}) rules.Handle(playerNo, ToFrame(to_server::BattleExit{}));
  }
}

TEST_F(WarRulesTest, OwnMessagesHaveTexts) {
  using world::WarMessage;
  for (const int message : {WarMessage::HasMissedDuel, WarMessage::BattleCalledOff, WarMessage::BuildingHasFallen})
    EXPECT_TRUE(GeneralMessageText(message)) << message;
}

TEST_F(WarTest, BotsLeaveTwoPlayersWhoHaveMetToEachOther) {
  Player &own = Add(eTeam::Red), &enemy = Add(eTeam::Blue), &friendly = Add(eTeam::Red);
  world::WarBot bot(own.playerNo, /*botCount=*/1);
  Pos place, way;  // of the other player
  const auto gives = [&](eCom order) {
    for (int second = 0; second < 90; ++second) {
      for (Player* const player : {&own, &enemy}) Place(*player, GetPosFromCellId(kOpenGround));
      Place(friendly, place);
      friendly.targetPos = place + way;
      Step(kFrameRate);
      const auto frame = bot.Decide(war);
      if (frame && CommandOf(*frame) == order) return true;
    }
    return false;
  };
  place = GetPosFromCellId(kOpenGround - 30);
  EXPECT_TRUE(gives(eCom::HealthCheck)) << "the enemy is alone";
  place = GetPosFromCellId(kOpenGround + 15);
  way = {0, 300};
  EXPECT_FALSE(gives(eCom::HealthCheck));
  way = {};
  EXPECT_TRUE(gives(eCom::HealthCheck)) << "idle players are no protection";
  war.AddPlayerBattle(1, room, enemy.playerNo, enemy.nowPos, friendly.playerNo, friendly.nowPos);
  for (const eCom order : {eCom::BattleJoin, eCom::BattleCheer}) EXPECT_FALSE(gives(order));
}

TEST_F(WarTest, BotLeavesPlayerAloneAfterBattle) {
  Player &own = Add(eTeam::Red), &other = Add(eTeam::Blue);
  for (Player* const player : {&own, &other}) Place(*player, GetPosFromCellId(kOpenGround));
  world::WarBot bot(own.playerNo, /*botCount=*/1);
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
