#include "features/gvg/field/battles/battle_interaction_adapter.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "proto/gvg.pb.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/realtime_client.h"
#include "support/battle_entry.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/world_clock.h"
#include "world/referee/battles.h"
#include "world/referee/fight.h"
#include "world/war/war_fight.h"
#include "world/war/war_host.h"

namespace gvg {
namespace {

// The player's guild, Lantern Watch, has the second highest bid for the ford, so its players are Blue.
struct WarBattleJourney : support::JourneyTest {
  void Enter(bool isInGuild = false) {
    // Both guilds can fight for this field.
    ChangePlayer(isInGuild ? "guild_info { guild_id: 1 }" : "guild_info { guild_id: 4 }");
    support::GoToWeekday(world, engine::DayOfWeek::Friday);
    LogIn();
    scene::Transition::Jump("gvg_field", std::make_shared<GvGFieldSceneArgs>(1));
    WaitUntil([] { return own().myState == eWarState::War; });
    player.Touch("userInput");  // waits until no dialog covers the field
  }
  void FightUntilBack() {
    WaitUntil([] { return Scene() == "battle"; });
    WaitUntil([] { return Scene() == "gvg_field"; });
    WaitUntil([] { return own().myState == eWarState::War; });
  }
  static const Facility& Mill() {
    const auto isMill = [](const auto& entry) { return entry.second->mapObjType == eMapObjType::Lumber; };
    return *std::ranges::find_if(own().GetWar()->facilities, isMill)->second;
  }
  void Attack(const Facility& building) {
    const Pos beside = GetPosFromCellId(building.cellId) - Pos{60, 60};
    WebuSocketManager::Instance().Send(to_server::FieldTap{beside});
    WaitUntil([&] { return PosUtil::Distance(me().nowPos, beside) < 10; });
    WebuSocketManager::Instance().Send(to_server::FacilityBattleStart{building.facilityId});
    support::WaitForWave(*this, 1);
  }
  static int AnEnemy() {
    const auto isEnemy = [](const auto& each) { return each && each->team != me().team; };
    return (*std::ranges::find_if(own().GetWar()->players, isEnemy))->playerNo;
  }
  // Waits in the battle's room for a leader who never comes.
  static void WaitIn(BattleInteractionAdapter& adapter, int battleId, const std::string& room) {
    const Battle battle(*own().GetWar(), battleId, room, eBattleType::Facility, own().playerNo, me().team);
    BattleEntry entry;
    entry.request.gvgBattleType = realtime::messages::GvgBattleType::PvE;
    adapter.GoToBattleScene(battle, /*isLeader=*/false, me().team, entry);
  }
  static WarSgl& own() { return WarSgl::Instance(); }
  static const Player& me() { return *own().GetPlayer(); }
};

TEST_F(WarBattleJourney, PlayerFightsBots) {
  // A bot may join a battle in the moment in which it ends.
  const support::ExpectedError late("Failed to accept ID", support::ExpectedError::May);
  world.Wars().botCount = 2;
  Enter();
  world.Battles().ForceWin();
  for (const bool attacks : {true, false}) {
    WaitUntil([] { return own().GetWar()->GetPlayer(AnEnemy())->battleId == kNoneBattleId; });
    attacks ? world.Wars().Meet(own().playerNo, AnEnemy()) : world.Wars().Meet(AnEnemy(), own().playerNo);
    FightUntilBack();
    EXPECT_EQ(me().state, ePlayerState::Field) << attacks;
  }
}

TEST_F(WarBattleJourney, DamageOfLostAttackRemainsForNextBattle) {
  world.Wars().botCount = 0;
  world.Wars().battleSeconds = 1'000'000;  // the battle lasts until the player is there
  Enter();
  const Facility& mill = Mill();
  Attack(mill);
  WaitUntil([&] { return mill.hp < mill.maxHp; });
  world.Battles().ForceLoss();
  WaitUntil([] { return Scene() == "gvg_field" && me().state == ePlayerState::Field; });
  const int left = mill.hp;
  EXPECT_LT(left, mill.maxHp);
  world.Battles().isFrozen = true;
  Attack(mill);
  const auto& boss = support::RunningBattle()->Parts().Enemies().front()->Data().hp;
  WaitUntil([&] { return boss.DisplayRatio() < 1; });
  EXPECT_NEAR(boss.DisplayRatio(), static_cast<float>(left) / static_cast<float>(mill.maxHp), 0.01);
}

TEST_F(WarBattleJourney, WinnerReadsThatAnotherBattleHasTakenTheBuilding) {
  world.Wars().botCount = 0;
  world.Wars().battleSeconds = 1'000'000;
  world.Battles().isFrozen = true;
  Enter();
  Attack(Mill());
  const auto& room = realtime::RealtimeClient::Current().CurrentRoom()->name;
  const auto& mill = *world.Wars().FindFight(room)->Battle().facility;
  const_cast<Facility&>(mill).battleIds.clear();  // as after a victory in another battle
  world.Battles().ForceWin();
  WaitForText("The building has fallen in another battle.");
  EXPECT_EQ(Scene(), "gvg_field");
}

TEST_F(WarBattleJourney, BlueStartsOnOwnSide) {
  world.Wars().botCount = 2;
  Enter(true);
  ASSERT_EQ(me().team, eTeam::Blue);
  world.Battles().ForceWin();
  world.Wars().Meet(own().playerNo, AnEnemy());
  FightUntilBack();
  EXPECT_EQ(me().state, ePlayerState::Field);
}

TEST_F(WarBattleJourney, WarThatEndsDuringBattleIsSettledOnce) {
  world.Wars().botCount = 2;
  Enter(true);
  const int before = world.Shared().Get<proto::GvgHistoryList>().list_size();
  world.Battles().isFrozen = true;
  world.Wars().Meet(own().playerNo, AnEnemy());
  WaitUntil([this] { return Scene() == "battle" && world.Battles().LastFight(); });
  player.Wait(10);
  world.Wars().End(eWarEndReason::TimeUp, eTeam::Red);
  WaitUntil([] { return std::ranges::count(Texts(), "Defeat") == 1; });
  EXPECT_EQ(world.Shared().Get<proto::GvgHistoryList>().list_size(), before + 1);
}

TEST_F(WarBattleJourney, OnlyFightersEnterBattleRoom) {
  world.Wars().botCount = 2;
  Enter(true);
  world.Battles().isFrozen = true;
  world.Wars().Meet(own().playerNo, AnEnemy());
  WaitUntil([] { return me().battleId != kNoneBattleId; });
  const auto enters = [&](uint64_t playerId, int battleId) {
    const auto& room = own().GetWar()->FindBattle(me().battleId)->multiplayRoomId;
    return world.Wars().AdmitsToBattle(playerId, room.substr(0, 16) + engine::Format("{0:D16}", battleId));
  };
  EXPECT_TRUE(enters(me().playerId, me().battleId));
  EXPECT_FALSE(enters(me().playerId, me().battleId + 1)) << "the next battle's room is nobody's yet";
  EXPECT_FALSE(enters(4711, me().battleId));
}

TEST_F(WarBattleJourney, BattleIsNotFoughtAfterWarEndsDuringEntry) {
  world.Wars().botCount = 2;
  Enter(true);
  world.Battles().isFrozen = true;
  world.Wars().Meet(own().playerNo, AnEnemy());
  WaitUntil([this] { return world.Battles().LastFight() != nullptr; });
  world.Wars().End(eWarEndReason::TimeUp, eTeam::Red);
  WaitUntil([] { return std::ranges::count(Texts(), "Defeat") == 1; });
}

TEST_F(WarBattleJourney, BattleThatEndsBeforeItsRoomOpensIsNoFailure) {
  struct Presenter : battle::IBattleEntryPresenter {
    void Start() override {}
    void Succeed(const battle::BattleArgsPtr&) override {}
    void Fail() override { ++failures; }
    void WillError() override { ++failures; }
    int failures = 0;
  } presenter;
  world.Wars().botCount = 2;
  Enter();
  world.Wars().Meet(0, 1);
  WaitUntil([] { return !own().GetWar()->battles.empty(); });
  battle::GvgBattleEntryInteractor entry(presenter);
  const std::string room = own().GetWar()->battles.begin()->second->multiplayRoomId;
  const std::string over = room.substr(0, 16) + engine::Format("{0:D16}", 999);
  using enum realtime::messages::GvgBattleType;
  for (const auto& [type, players] : {std::pair(PvE, 1), std::pair(PvP, 2)}) {
    const auto entering = entry.StandbyForEntry(over, type, 0, {.requiredPlayerCount = players});
    WaitUntil([&entering] { return entering.IsDone(); });
    EXPECT_FALSE(entering.Get());
  }
  EXPECT_EQ(presenter.failures, 0);
}

TEST_F(WarBattleJourney, LeavingWarDuringEntryLeavesBattleRoom) {
  world.Wars().botCount = 2;
  Enter(true);
  world.Battles().ignoresEvents = true;
  world.Wars().Meet(own().playerNo, AnEnemy());
  const auto& client = realtime::RealtimeClient::Current();
  WaitUntil([&client] { return client.InRoom(); });
  scene::Transition::Jump("field_normal");
  WaitUntil([&client] { return Scene() == "field_normal" && !client.InRoom(); });
}

TEST_F(WarBattleJourney, BattleCalledOffDuringEntryLeavesPlayerFreeForNext) {
  world.Wars().botCount = 2;
  Enter();
  world.Battles().ignoresEvents = true;  // so it doesn't begin in time
  world.Wars().Meet(own().playerNo, AnEnemy());
  const auto& client = realtime::RealtimeClient::Current();
  WaitUntil([&client] { return client.InRoom(); });
  WaitForText("The battle was called off.");
  WaitUntil([&client] { return !client.InRoom(); });
  EXPECT_EQ(me().state, ePlayerState::Field);

  world.Battles().ignoresEvents = false;
  world.Battles().ForceWin();
  world.Wars().Meet(own().playerNo, AnEnemy());
  FightUntilBack();
}

TEST_F(WarBattleJourney, BattleThatEndsDuringEntryDoesNotBlockNext) {
  world.Wars().botCount = 0;
  Enter();
  const auto& client = realtime::RealtimeClient::Current();
  BattleInteractionAdapter adapter;
  WaitIn(adapter, 1, "first");
  WaitUntil([&client] { return client.State() == realtime::ClientState::Entering; });
  adapter.ReleaseStandby(1);
  WaitIn(adapter, 2, "second");
  WaitUntil([&client] { return client.InRoom() && client.CurrentRoom()->name == "second"; });
}

TEST_F(WarBattleJourney, BattleStartsOnceLastRoomIsLeft) {
  world.Wars().botCount = 0;
  Enter();
  const auto& client = realtime::RealtimeClient::Current();
  BattleInteractionAdapter adapter;
  WaitIn(adapter, 1, "first");
  WaitUntil([&client] { return client.InRoom(); });
  adapter.ReleaseStandby(1);
  WaitUntil([&client] { return client.State() == realtime::ClientState::Leaving; });
  WaitIn(adapter, 2, "second");
  WaitUntil([&client] { return client.InRoom() && client.CurrentRoom()->name == "second"; });
}

TEST_F(WarBattleJourney, PlayerJoinsRunningBattle) {
  world.Wars().botCount = 4;
  world.Wars().battleSeconds = 20;
  Enter(true);
  const auto& players = own().GetWar()->players;
  const auto friendNo = (*std::ranges::find_if(players, [](const auto& each) {
                          return each && each->team == me().team && !own().IsMe(each->playerNo);
                        }))->playerNo;
  world.Wars().Meet(AnEnemy(), friendNo);
  WaitUntil([&] { return own().GetWar()->GetPlayer(friendNo)->battleId != kNoneBattleId; });
  const int battleId = own().GetWar()->GetPlayer(friendNo)->battleId;
  WebuSocketManager::Instance().Send(to_server::BattleJoin{.battleId = battleId});
  WaitUntil([] { return Scene() == "battle"; });
  support::WaitForWave(*this, 1);
  EXPECT_GE(support::RunningBattle()->Parts().Allies().size(), 2u);  // other bots may join, too
  EXPECT_GE(support::RunningBattle()->Parts().Enemies().size(), 1u);
  world.Battles().ForceWin();
  WaitUntil([] { return Scene() == "gvg_field"; });
}

// The referee disconnects a client that makes its opponent wait too long.
TEST_F(WarBattleJourney, ClientThatIsCutOffWhileLoadingCatchesUp) {
  world.Wars().botCount = 2;
  world.Battles().isFrozen = true;
  Enter();
  world.Wars().Meet(own().playerNo, AnEnemy());
  WaitUntil([this] { return world.Battles().LastFight(); });
  ASSERT_EQ(Scene(), "gvg_field");
  world.Battles().HangUp(Stored().player().id());
  support::WaitForWave(*this, 1);
}

TEST_F(WarBattleJourney, PlayerReturnsToOwnSideUnlessWarIsLeft) {
  world.Wars().botCount = 2;
  world.Battles().isFrozen = true;
  Enter(true);
  ASSERT_EQ(me().team, eTeam::Blue);
  world.Wars().Meet(own().playerNo, AnEnemy());
  support::WaitForWave(*this, 1);

  world.Battles().HangUp(Stored().player().id());
  Await(engine::FirstOf(realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::MidwayStart)));
  EXPECT_TRUE(support::RunningBattle()->Parts().supplier.PlayerController()->Deck()->types.isAllyMember);

  scene::SoftReset::Exec();
  player.GoOnUntil([] {
    EXPECT_THAT(Texts(), testing::Not(testing::Contains(app::Term("Battle/ResumeConfirmation").ToString())));
    return Scene() == "field_normal";
  });
}

}  // namespace
}  // namespace gvg
