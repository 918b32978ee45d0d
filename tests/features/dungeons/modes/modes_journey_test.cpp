#include "engine/scene/build.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/dungeons/dungeon_journey.h"
#include "features/dungeons/stages/time/dungeon_fever_view.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/raid_membership.h"
#include "features/social/party/rules/party_instance.h"
#include "master/master_repository.h"
#include "net/api/battle_api.h"
#include "net/api/player_api.h"
#include "net/api/ranking_api.h"
#include "pmaster/all.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/player.pb.h"
#include "proto/reward.pb.h"
#include "puser/account.pb.h"
#include "scene/args/dungeon_args.h"
#include "support/master.h"
#include "support/pointer.h"
#include "support/sample_ids.h"
#include "world/party/party_services.h"
#include "world/referee/battles.h"

namespace dungeons {

namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct ModesJourney : DungeonJourney {
  void ScrollFloors(float up) {
    const glm::vec2 middle = support::TouchablePoint(support::FindVisible("floorList/scrollRect"));
    support::Drag(middle, middle + glm::vec2(0, up));
    player.Wait(1);  // it comes to rest on a floor
  }
  template <class T>
  std::shared_ptr<const T> Reply(const net::Call<T>& call) {
    std::shared_ptr<const T> reply;
    rx::SerialDisposable waiting;
    waiting = call.Subscribe([&reply](const auto& received) { reply = received; });
    WaitUntil([&reply] { return reply != nullptr; });
    return reply;
  }

  // Starts the selected stage and wins it.
  void Win(const std::string& question = {}) {
    const std::string mode = Scene();
    world.Battles().ForceWin();
    player.Touch("activeButton");
    if (!question.empty()) player.Touch(question);
    FinishBattle(mode);
  }
};

TEST_F(ModesJourney, TreasureVictoryPaysCoins) {
  Go("dungeon_treasure");
  Press("Cell1/stageButton");
  EXPECT_THAT(Texts(), Contains("---"));
  const uint64_t coins = Stored().player().dodo();
  Win();
  EXPECT_GE(Stored().player().dodo(), coins + 16000);
  EXPECT_THAT(Texts(), Contains("SSS"));
}

TEST_F(ModesJourney, SummoningAKingTakesItsItem) {
  Go("dungeon_king_resurrection");
  Press("Cell0/button");
  Press("Cell1/stageButton");
  Press("activeButton");
  Press("negativeButton");
  Win("positiveButton");
  EXPECT_EQ(Held(17001), 4u);
  Press("back");
  Press("Cell1/button");
  WaitForText("The crown is still red");
}

// Earlier releases let players win the last request before the one that gives this companion.
TEST_F(ModesJourney, MissedCompanionOfTheRequestsComesOnceAsAPresent) {
  constexpr uint32_t kYarrow = 10017;
  ChangePlayer("contents { list { key: 17 value { contents_id: 17 stage_id: 3170203 } } }");
  const auto presentsAtLogin = [&] {
    Await(net::PlayerApi::LoadAsync());
    return std::ranges::count(world.Player().Get<proto::PresentBoxList>().list(), kYarrow,
                              [](const auto& present) { return present.box_info().target_id(); });
  };
  const auto loadOlderSave = [&] { world.Player().Get<puser::AccountRewardLogList>().Clear(); };
  loadOlderSave();
  EXPECT_EQ(presentsAtLogin(), 0) << "she has her already";

  auto& owned = *Stored().mutable_equipment()->mutable_list();
  owned.erase(std::ranges::find(owned, kYarrow, [](const auto& piece) { return piece.second.equipment_id(); }));
  EXPECT_EQ(presentsAtLogin(), 0) << "she has dismissed her since";
  loadOlderSave();
  EXPECT_EQ(presentsAtLogin(), 1);
  EXPECT_EQ(presentsAtLogin(), 1);
}

TEST_F(ModesJourney, HeroDungeonAndBattlefieldNeedAParty) {
  for (const std::string scene : {"dungeon_hero", "dungeon_battlefield"}) {
    Go(scene);
    if (scene == "dungeon_hero") Press("Cell0/button");
    Press("activeButton");
    WaitForText("These battles are for parties");
    Press("positiveButton");
    EXPECT_EQ(Scene(), scene);
  }
}

TEST_F(ModesJourney, HeroRewardRightCanBeBought) {
  const std::string now = app::AppDateTime::GetUtcHexText(app::AppDateTime::Now());
  ChangePlayer("contents_hero { list { key: 1 value { id: 1 area_id: 7001 free_used_at: '" + now + "' } } }");
  Await(net::EquipmentApi::GetAreaRecordsList(0));
  Go("dungeon_hero");
  Press("Cell0/button");
  WaitForText("Rewards left today: 0");
  RefuseNext("/battle/hero/charge");
  Press("rewardRightsView/chargeButton");
  Press("positiveButton");
  Press("positiveButton");
  Press("rewardRightsView/chargeButton");
  Press("positiveButton");
  WaitForText("Rewards left today: 1");
  EXPECT_EQ(Stored().currency().red_orb(), 3000u - 50);
}

TEST_F(ModesJourney, EndlessFeverHasNoCountdown) {
  auto& view = engine::Build<DungeonFeverView>();
  view.SetDungeonFever({DungeonTimer(), 2});
  EXPECT_TRUE(view.Object().IsActive());
  EXPECT_THAT(Texts(), Not(Contains(HasSubstr("："))));
}

struct RaidJourney : ModesJourney {
  static bool IsInParty() { return social::party::GrpcManager::IsInRoom(); }
  void FightAlone() {
    Go("dungeon_gods");
    Press("Cell0/button");
    player.Touch("activeButton");
  }
  void LoseAlone() {
    world.Battles().ForceLoss();
    FightAlone();
    WaitForScene("battle");
    player.GoOnUntil([] { return Scene() == "field_lobby"; });
    Settle();
  }
};

TEST_F(RaidJourney, OthersFindTheRaidByItsParty) {
  world.Battles().ForceWin();
  FightAlone();
  WaitForScene("battle_result");
  EXPECT_EQ(Stored().contents_condition().list().begin()->second.free_count(), 1u);
  const auto& party = social::party::GrpcManager::Instance().Party().CurrentRoom()->Property();
  EXPECT_EQ(party.State(), social::party::RoomProperty::StateBattle);
  EXPECT_NE(party.StageId(), 0u);
  EXPECT_NE(party.RaidId(), 0u);
}

// The player has never asked for this party, which would close most other battles.
TEST_F(RaidJourney, PartyEndsWithTheVisit) {
  world.Battles().ForceWin();
  FightAlone();
  FinishBattle("field_lobby");
  for (const char* const menu : {"character_deck", "shop"}) Go(menu);
  for (int menu = 0; menu < 2; ++menu) Press("back");
  WaitForScene("field_lobby");
  Settle();
  EXPECT_TRUE(IsInParty()) << "these menus have led back";

  Go("mission");
  Go("dungeon_story");  // as a mission's link does
  WaitUntil([] { return !IsInParty(); });
  Press("startButton");
  WaitUntil([] { return Scene() == "battle" || Scene() == "adventure"; });
}

TEST_F(RaidJourney, PartyEndsOnEachWayOutOfTheLobby) {
  const std::function<void()> ways[] = {
      [this] { Press("back"); },
      [this] { Go("field_normal"); },
      [this] {
        scene::SoftReset::Exec();  // as after a crash
        player.GoOnUntil([] { return Scene() == "field_normal"; });
      },
      [this] {
        world.Parties().CutStream(sample::kMira);
        WaitUntil([] { return !IsInParty(); });  // until the client has connected again
        Go("field_normal");
      },
  };
  for (const auto& leave : ways) {
    LoseAlone();
    const std::string partyId = social::party::GrpcManager::Instance().Party().CurrentRoom()->Id();
    leave();
    WaitUntil([&] { return !world.Parties().Rooms()->IsMember(sample::kMira, partyId); });
  }
}

TEST_F(RaidJourney, GivingUpCostsNoPartyThatThePlayerKnows) {
  world.Battles().isFrozen = true;
  world.Battles().ForceLoss();
  FightAlone();
  player.Touch("retireButton");
  WaitForText("Give up this battle? Your damage is only rewarded if the boss is defeated.");
  player.Touch("positiveButton");
  WaitForScene("dungeon_gods");
  EXPECT_FALSE(IsInParty());
}

TEST_F(RaidJourney, PartyForWhichThePlayerRecruitsRemains) {
  LoseAlone();
  for (const char* button : {"partyButton", "Invite/buttonTab", "postChatButton"}) Press(button);
  WaitForText("Your call has been posted.");
  Go("dungeon_top");
  player.Wait(2);
  EXPECT_TRUE(IsInParty());
}

TEST_F(RaidJourney, PartyMadeBeforeTheRaidRemains) {
  Await(social::party::GrpcManager::Instance().Party().ConnectAndCreateRoomAsync());
  world.Battles().ForceLoss();
  FightAlone();
  WaitForScene("field_lobby");
  Settle();
  player.Touch("startButton");
  WaitForScene("battle");
  player.GoOnUntil([] { return Scene() == "field_lobby"; });
  Settle();
  Go("field_normal");
  player.Wait(2);
  EXPECT_TRUE(IsInParty());
}

TEST_F(RaidJourney, LastTryLeadsBackToItsPage) {
  for (int battle = 1; battle <= 3; ++battle) {
    world.Battles().ForceWin();
    FightAlone();
    FinishBattle(battle < 3 ? "field_lobby" : "dungeon_gods");
    WaitForText("You have received these rewards.");
  }
  WaitUntil([] { return !IsInParty(); });
}

TEST_F(RaidJourney, LastTryFromItsLobbyLeadsBackToItsPage) {
  world.Battles().ForceWin();
  FightAlone();
  for (int battle = 1; battle < 3; ++battle) {
    FinishBattle("field_lobby");
    world.Battles().ForceWin();
    for (const char* button : {"closeButton", "startButton"}) player.Touch(button);  // first the raid's ranking
  }
  FinishBattle("dungeon_gods");
  WaitUntil([] { return !IsInParty(); });
}

// Meanwhile "Start" would lead back to the lobby.
TEST_F(RaidJourney, NextRaidWaitsForTheLastPartysEnd) {
  Go("dungeon_gods");
  Press("Cell0/button");
  Await(social::party::GrpcManager::Instance().Party().ConnectAndCreateRoomAsync({}, /*isForRaid=*/true));
  others.Clear();  // the world's steps would wait for the party service, too
  {
    const auto slow = world.Parties().Rooms();
    social::party::LeaveRaidPartyElsewhere();
    player.Wait(1);
    EXPECT_TRUE(IsInParty());
    EXPECT_FALSE(journey::FindTouchable("activeButton"));
  }
  others << loop.Every(engine::Phase::EndOfFrame, [this] { MoveOthers(); });
  player.Touch("activeButton");
  WaitForScene("battle");
}

TEST_F(ModesJourney, AbyssFeverIsExtended) {
  Go("dungeon_abyss");
  Press("Cell0/button");
  Press("feverExtensionButtonView/button");
  Press("positiveButton");
  WaitForText("00：04：00");
}

TEST_F(ModesJourney, ClearedAbyssStageIsRepeated) {
  Go("dungeon_abyss");
  Press("Cell0/button");
  Press("back");
  EXPECT_FALSE(journey::FindTouchable("intrudeButton"));  // it would join a battle of a stage that isn't shown
  Press("Cell1/button");                                  // below the event's
  Win();
  EXPECT_EQ(Stored().contents().list().at(2).stage_id(), 3200101u);
  Press("activeButton");
  Press("startButton");  // now it repeats
  WaitUntil([] { return Scene() == "battle"; });
}

TEST_F(ModesJourney, RequestTakesItsItem) {
  Go("dungeon_trigger_quest");
  Press("Cell1/stageButton");
  Win("positiveButton");
  EXPECT_EQ(Held(17011), 2u);
}

TEST_F(ModesJourney, RepeatRunIsLimitedByHeldItems) {
  Go("dungeon_trigger_quest");
  Press("Cell1/stageButton");
  Press("aroundButtonView/button");
  Press("startButton");
  WaitForText("Start repeat");
  Press("activeButton");
  WaitForText("Use up to 3 × Poster: river thieves for 3 battles?");
  Press("negativeButton");
  Stored().mutable_item()->mutable_list()->at(17011).set_quantity(2);  // on another device
  Await(net::EquipmentApi::GetAreaRecordsList(0));
  Press("activeButton");
  Press("positiveButton");
  WaitForText("enough for 2 of these battles");
  player.Touch("positiveButton");
  WaitUntil([] { return Scene() == "battle"; });
  EXPECT_EQ(battle::RepeatRun::BattlesLeft(), 2);
}

TEST_F(ModesJourney, RepeatRunEndsWhenItsStageCloses) {
  const auto tables = std::make_shared<pmaster::All>();
  tables->CopyFrom(master::MasterRepository::Data().All());
  auto& lostDucks = *std::ranges::find(*tables->mutable_stage(), 3170103u, &pmaster::Stage::id);
  lostDucks.set_close_date(app::AppDateTime::GetUtcHexText(app::AppDateTime::Now().AddHours(1)));
  master::MasterRepository::Set(std::make_shared<master::MasterData>(tables));

  world.Battles().ForceWin();
  Go("dungeon_trigger_quest");
  Press("Cell0/stageButton");
  WaitForText("Free");
  Press("aroundButtonView/button");
  Press("startButton");
  player.Touch("activeButton");
  WaitForScene("battle");
  battle::RepeatRun::SetLowBatteryMode(true);  // no result screens
  SetClock(app::AppDateTime::Now().AddHours(2));
  WaitForScene("dungeon_trigger_quest");
  player.Wait(5);
  EXPECT_EQ(Scene(), "dungeon_trigger_quest");
}

TEST_F(ModesJourney, VictoryRaisesTheRiskAndAnItemLowersIt) {
  Go("dungeon_risk_dungeon");
  Press("Cell0/button");
  Win("positiveButton");
  EXPECT_EQ(Stored().contents_risk_dungeon().list().at(21001).risk(), 4u);
  Press("useRiskReduceItemButton");
  Press("positiveButton");
  EXPECT_EQ(Stored().contents_risk_dungeon().list().at(21001).risk(), 2u);
  WaitForText("12,000");  // weaker monsters
}

TEST_F(ModesJourney, RiskResetCountsBeforeAVictory) {
  const auto old = app::AppDateTime::GetUtcHexText(app::AppDateTime::Now().AddDays(-8));  // there was a Monday
  ChangePlayer("contents_risk_dungeon { list { key: 21001 value { area_id: 21001 risk: 4 last_updated_at: '" + old +
               "' } } }");
  Await(net::EquipmentApi::GetAreaRecordsList(0));
  Go("dungeon_risk_dungeon");
  Press("Cell0/button");
  Win("positiveButton");
  EXPECT_LT(Stored().contents_risk_dungeon().list().at(21001).risk(), 5u);
}

TEST_F(ModesJourney, ClosedAreaStillOpensFromAnOldList) {
  ChangePlayer("contents_risk_dungeon { list { key: 21001 value { area_id: 21001 risk: 4 last_updated_at: '" +
               app::AppDateTime::GetUtcHexText(app::AppDateTime::Now()) + "' } } }");
  Await(net::EquipmentApi::GetAreaRecordsList(0));
  // Like the sample's, but for an hour only.
  const std::string closing = app::AppDateTime::GetUtcHexText(app::AppDateTime::Now().AddHours(1));
  support::AddMasterRows(R"(text_lang { id: 990001 text: "The closing mine" }
    stage { id: 3210021 area_id: 21002 text_name: 990001 type: 1 power: 5000 bgm_id: 1 map_id: 3000021 wave_count: 1
            open_date: "1" close_date: "7fffffff" }
    risk_dungeon { area_id: 21002 risk: 1 stage_sequence_id: 32100111 power: 5000 clear_reward_group_id: 3300011 }
    area { id: 21002 contents_id: 21 text_name: 990001 resource_id_1: 890321015 resource_id_2: 890121012
           open_date: "1" close_date: ")" +
                         closing + "\" }");
  Go("dungeon_risk_dungeon");
  Press("Cell1/button");
  SetClock(app::AppDateTime::Now().AddHours(2));
  Press("useRiskReduceItemButton");  // the stages are made anew
  Press("positiveButton");
  Press("back");
  Press("Cell0/button");
  WaitForText("The closing mine");
}

TEST_F(ModesJourney, EmptyAreaListSaysSo) {
  support::AddMasterRows(R"(text_lang { id: 990001 text: "The sealed deep" }
    contents { id: 9002 type: 2 text_name: 990001 text_description2: 990001 open_date: "1" close_date: "7fffffff" })");
  scene::Transition::Jump("dungeon_abyss", std::make_shared<scene::DungeonSceneParameter>(9002));
  Settle();
  WaitForText("The sealed deep");
  WaitForText("Nothing is open here at the moment.");
}

TEST_F(ModesJourney, SoloRiskDungeonStartsWithoutAQuestion) {
  Go("dungeon_risk_solo");
  Press("Cell0/button");
  Win();
  EXPECT_EQ(Stored().contents_risk_dungeon().list().at(24001).risk(), 2u);
}

TEST_F(ModesJourney, RiskRankingEventCountsPoints) {
  const auto ownPoints = [this] {
    return Reply(net::RankingApi::RiskSoloRankingAsync(30, 25001, 10, 1))->player_score();
  };
  scene::Transition::Jump("dungeon_risk_solo", std::make_shared<scene::DungeonSceneParameter>(25));
  Settle();
  EXPECT_EQ(ownPoints(), 0u);
  Press("Cell0/button");
  Win();
  EXPECT_EQ(ownPoints(), 100u);
}

TEST_F(ModesJourney, ComebackDungeonCountsItsTries) {
  Go("dungeon_comeback");
  Press("Cell0/button");
  Win();
  WaitForText("Tries left: 2");
}

TEST_F(ModesJourney, TimeAttackKeepsTheBestTime) {
  Go("dungeon_top");
  scene::Transition::Jump("dungeon_tower_extra", std::make_shared<scene::DungeonSceneParameter>(23));
  Settle();
  Press("rankingButton");
  Press("closeButton");
  Win();
  WaitForText("Time to beat");
  EXPECT_NE(Reply(net::ContentsRankingApi::ListAsync(2301, 10, 1))->player_rank(), 0u);
  Press("Cell3/button");
  WaitForText("Best time");
}

TEST_F(ModesJourney, TowerShowsTheFloorsOfFriends) {
  const auto top = Reply(net::DungeonTowerApi::Top());
  EXPECT_FALSE(top->tower().empty());
  for (const auto& [friendId, floor] : top->tower())
    EXPECT_EQ(floor, Reply(net::PlayerApi::PlayerDetailAsync(friendId))->floor_number());
}

TEST_F(ModesJourney, TowerIsClimbedAndSwept) {
  RefuseNext("/tower/top");
  scene::Transition::Jump("dungeon_tower");  // it opens without the friends
  Settle();
  WaitForText("Floor 5");
  ScrollFloors(130);
  const auto floor = [] { return support::FindVisible("currentFloorNumberText").Get<engine::Text>()->String(); };
  const std::string chosen = floor();
  const glm::vec2 start = support::TouchablePoint(support::FindVisible("activeButton"));
  support::FindVisible("floorList/scrollRect").Get<engine::ScrollArea>()->SetVelocity({0, 600});
  support::PressAt(start);
  WaitForText("You have cleared this floor");
  player.Wait(1);
  EXPECT_EQ(floor(), chosen) << "the list stops turning";
  Press("negativeButton");
  ScrollFloors(-130);
  Win();
  EXPECT_EQ(Stored().contents().list().at(6).stage_id(), 3600005u);
  WaitForText("Floor 6");
  const auto exp = [this] { return Stored().job().list().at(Stored().player().job_id()).exp(); };
  const auto before = exp();
  RefuseNext("/battle/tower/sweep");
  Press("sweepButton");
  Press("positiveButton");
  Press("sweepButton");
  WaitForText("Tower swept");
  EXPECT_EQ(exp() - before, 302u) << "for all five floors";
  Press("buttonOk");
  WaitForText("Swept today");
  WaitForText("17,000");  // the power for the next floor
}

}  // namespace

}  // namespace dungeons
