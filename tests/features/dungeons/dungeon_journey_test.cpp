#include "features/dungeons/dungeon_journey.h"
#include "engine/task/waits.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/dungeons/stages/party/dungeon_auto_matching_button_view.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "features/dungeons/stages/start/dungeon_battle_failure_dialog.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "scene/args/dungeon_args.h"
#include "support/sample_ids.h"
#include "world/party/party_services.h"
#include "world/referee/battles.h"

namespace dungeons {

namespace {

using battle::RepeatRun;

struct StagesJourney : DungeonJourney {
  void Skip() {
    Press("skipButtonView/button");
    Press("positiveButton");
    CloseRewards();
  }
  void CloseRewards() {
    WaitForText("Battle skipped");
    Press("buttonOk");
  }

  static int Today() { return static_cast<int>(DungeonDate(app::AppDateTime::Now()).DayOfWeek()); }
};

TEST_F(StagesJourney, DungeonTopReopensItsListOnTheWayBack) {
  Go("dungeon_top");
  Press("dailyButton");
  Press("Cell0/dungeonLock/lockObj");
  Press("Cell0/dungeonButton");
  EXPECT_EQ(Scene(), "dungeon_weekmonster");

  Press("back");
  WaitForText("Treasure vault");
  Press("back");
  WaitForText("The abyss");
  EXPECT_EQ(Scene(), "dungeon_top");
}

TEST_F(StagesJourney, PartyCanOnlyBeLeftAtSinglePlayerStage) {
  Go("dungeon_weekmonster");
  Press("Cell0/stageButton");
  EXPECT_FALSE(journey::FindTouchable("partyButton"));
  Await(social::party::GrpcManager::Instance().Party().ConnectAndCreateRoomAsync());
  WaitForText("Not with your party");
  for (const char* button : {"partyButton", "searchButton"}) Press(button);
  WaitForText("Any stage");
  for (const char* button : {"closeButton", "breakButton", "positiveButton"}) Press(button);
  WaitForText("Tries left: 3");
  EXPECT_FALSE(journey::FindTouchable("partyButton"));
}

TEST_F(StagesJourney, TriesAreBoughtAndReturnOnTheAreasNextDay) {
  Go("dungeon_weekmonster");
  Press("Cell0/stageButton");
  WaitForText("Tries left: 3");
  for (int i = 0; i < 3; ++i) Skip();
  EXPECT_EQ(Held(sample::kSwiftPass), 2u);

  RefuseNext("/battle/purchasechallenge");
  Press("chargeButton");
  Press("positiveButton");
  Press("positiveButton");
  Press("chargeButton");
  Press("positiveButton");
  WaitForText("Tries left: 1");
  EXPECT_EQ(Stored().currency().red_orb(), 3000u - 30);

  SetClock(app::AppDateTime::Now().AddDays(7));
  WaitForText("Tries left: 3");
}

TEST_F(StagesJourney, DifficultyOpensWithTheLevelOfASkippedBattle) {
  auto& job = Stored().mutable_job()->mutable_list()->at(1);
  job.set_level(24);
  job.set_exp(1'000'000);  // the next experience leads to the highest level
  Await(net::EquipmentApi::GetAreaRecordsList(0));
  Go("dungeon_weekmonster");
  Press("Cell0/stageButton");
  const std::string condition = app::Term("Lock/ConditionJobLv", 25);
  EXPECT_TRUE(Shows(condition));
  Skip();
  EXPECT_THAT(Texts(), testing::Not(testing::Contains(testing::HasSubstr(condition))));
}

TEST_F(StagesJourney, BoughtTryCanBeSkippedAtOnce) {
  const bool isMonday = Today() == 1;
  const uint32_t itemId = isMonday ? sample::kPearl : sample::kWhetstone;
  const uint32_t before = Held(itemId);
  Go("dungeon_weekmonster");
  Press(isMonday ? "days.2" : "days.1");
  Press("Cell0/stageButton");
  Press("chargeButton");
  Press("neutralButton");
  CloseRewards();
  EXPECT_EQ(Held(itemId), before + 2 * (isMonday ? 2 : 4));
  EXPECT_EQ(Held(sample::kSwiftPass), 5u);
  EXPECT_EQ(Stored().currency().red_orb(), 3000u - 50);
  WaitForText("You can buy 1");
}

TEST_F(StagesJourney, VictoryTakesATry) {
  world.Battles().ForceWin();
  Go("dungeon_weekmonster");
  player.Touch("activeButton");
  WaitUntil([this] { return Stored().contents_week_monster().list().size() == 8; });
  EXPECT_EQ(Stored().contents_condition().list().begin()->second.free_count(), 1u);
  EXPECT_EQ(Held(sample::kSwiftPass), 5u + 2 * 2);  // boosted
}

TEST_F(StagesJourney, RepeatRunUsesTheTriesLeft) {
  world.Battles().ForceWin();
  Go("dungeon_weekmonster");
  Press("Cell0/stageButton");
  Skip();
  Press("aroundButtonView/button");
  player.Touch("startButton");
  WaitUntil([] { return Scene() == "battle"; });
  EXPECT_EQ(RepeatRun::BattlesLeft(), 2);
  RepeatRun::SetLowBatteryMode(true);  // no result screens
  WaitUntil([] { return RepeatRun::BattlesLeft() == 1; });
  WaitUntil([] { return Scene() == "battle"; });  // the second, without a touch
}

TEST_F(StagesJourney, RepeatRunCanEndBetweenTwoBattles) {
  world.Battles().ForceWin();
  Go("dungeon_weekmonster");
  Press("Cell0/stageButton");
  Press("aroundButtonView/button");
  player.Touch("startButton");
  WaitForScene("battle");
  RepeatRun::OpenSettings();
  WaitForScene("dungeon_weekmonster");
  player.Wait(0.5);
  player.Touch("endButton");
  player.Wait(3);
  EXPECT_EQ(Scene(), "dungeon_weekmonster");
}

TEST_F(StagesJourney, RefusedEntryEndsTheRepeatRun) {
  Go("dungeon_weekmonster");
  Press("Cell0/stageButton");
  Skip();
  Press("aroundButtonView/button");
  Stored().mutable_contents_condition()->mutable_list()->begin()->second.set_free_count(3);  // on another device
  player.Touch("startButton");
  player.Touch("positiveButton");
  EXPECT_FALSE(RepeatRun::IsActive());
}

TEST_F(StagesJourney, FailedEntryIsRetriedOnlyInARepeatRun) {
  Go("dungeon_top");
  int retries = 0;
  DungeonBattleFailureDialog dialog([&retries] { ++retries; });
  rx::SerialDisposable shown;
  shown = dialog.Open();
  Press("positiveButton");
  EXPECT_EQ(retries, 0);

  RepeatRun::Start(battle::RepeatSettings::Load(), sample::kFirstBattle);
  shown = dialog.Open();
  Press("positiveButton");
  EXPECT_EQ(retries, 1);
  shown = dialog.Open();
  WaitUntil([&] { return retries == 2; });  // the countdown
}

TEST_F(StagesJourney, PartyBlocksASinglePlayerStage) {
  Go("dungeon_weekmonster");
  Await(DungeonAutoMatchingButtonView::StartMatchingAsync(sample::kBossStage));
  WaitForText("Looking for a party");
  Await(DungeonAutoMatchingButtonView::StopMatchingAsync(sample::kBossStage));
  WaitForText("Tries left");

  auto& party = social::party::GrpcManager::Instance().Party();
  Await(party.ConnectAndCreateRoomAsync());
  WaitForText("Not with your party");
  EXPECT_EQ(party.CurrentRoom()->Property().StageId(), 0u);
}

TEST_F(StagesJourney, PartyKeepsItsStageWhileTheLeaderBrowses) {
  Go("dungeon_battlefield");
  auto& party = social::party::GrpcManager::Instance().Party();
  Await(party.ConnectAndCreateRoomAsync());
  WaitUntil([&] { return party.CurrentRoom()->Property().StageId() != 0; });
  const uint32_t chosen = party.CurrentRoom()->Property().StageId();
  EXPECT_EQ(chosen % 10, 3u);  // the hardest that is open

  // The leader only looks at another stage while the connection is lost.
  Press("Cell0/stageButton");
  const auto rejoined = engine::FirstOf(party.EventListener().ObserveJoinRoom());
  world.Parties().CutStream(party.LocalPlayer()->Id());
  WaitUntil([&] { return rejoined.IsDone(); });
  Settle();
  EXPECT_EQ(party.CurrentRoom()->Property().StageId(), chosen);
}

}  // namespace

}  // namespace dungeons
