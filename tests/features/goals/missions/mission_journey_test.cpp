#include "app/save_data/save_data.h"
#include "engine/simulation/pointer.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/goals/missions/mission_scenes.h"
#include "journey/walker.h"
#include "net/network_dispatcher.h"
#include "pmisc/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/reward.pb.h"
#include "scene/navigation/transition.h"
#include "support/heard_sounds.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/mission_checks.h"
#include "world/referee/battles.h"

namespace goals {
namespace {

using Condition = proto::ConditionTypeID;
using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

struct MissionJourney : support::JourneyTest {
  static int Badge() { return common::BadgePolling::Instance().GetBadgeState(common::ContentType::Mission); }

  void OpenTab(const std::string& kind) { Press(kind + "Tab/buttonTab"); }
  void Receive(const std::string& button) {
    Press(button);
    Press("buttonOk");
  }
  void ReceiveFirstThreshold() {
    engine::simulation::Press(*engine::simulation::FindVisible("Threshold0").FindRecursively("detailButton"));
    Press("buttonOk");
  }
};

TEST_F(MissionJourney, WonBattleCompletesDailyMission) {
  ChangePlayer("guild_info { guild_id: 1 }");  // the guild expels the player below
  RefuseNext("/mission/guild/personal/list", net::ApiErrorCode::GuildRequiredError);
  OpenStory(sample::kFirstBattle);
  app::SaveData::Instance().SetData(app::SaveDataKey::ConfigurationsBattleResultAuto, true);
  world.Battles().ForceWin();
  player.Touch("startButton");
  WaitForText("Mission complete: First victory of the day");
  EXPECT_EQ(Scene(), "dungeon_story") << "the notice doesn't cover the battle's result";
  EXPECT_EQ(Badge(), 2);  // the mission and an unseen video
  WaitUntil([] { return Scene() == "dungeon_story"; });
  Settle();

  Stored().clear_guild_info();
  scene::Transition::Jump("mission");
  Settle();
  OpenTab("Daily");
  const uint64_t coins = Stored().player().dodo();
  RefuseNext("/mission/daily/complete");
  Press("Cell0/selectedRoot/buttons/choices/receiveBtn");
  Press("positiveButton");
  EXPECT_EQ(Stored().player().dodo(), coins);

  Receive("Cell0/selectedRoot/buttons/choices/receiveBtn");
  EXPECT_EQ(Stored().player().dodo(), coins + 2000);
  EXPECT_THAT(Texts(), Contains("20 / 100"));
  const auto whetstones = Stored().item().list().at(sample::kWhetstone).quantity();
  ReceiveFirstThreshold();
  EXPECT_EQ(Stored().item().list().at(sample::kWhetstone).quantity(), whetstones + 3);
  OpenTab("Advertising");
  EXPECT_EQ(Badge(), 0);
}

TEST_F(MissionJourney, ReceiveAllIncludesPointRewards) {
  for (const auto type : {Condition::StageClear, Condition::EquipmentLevelUp}) SetCounter(*this, type, 3);
  Open("mission");
  OpenTab("Daily");
  world.ChangeAnswers("/mission/daily/reward", [](const auto& call) {
    return call.number == 2 ? std::optional(world::GameWorld::Refuses("level: 3")) : std::nullopt;
  });
  Press("receiveAll");
  EXPECT_THAT(Texts(), Contains("60 / 100"));
  const uint64_t coins = Stored().player().dodo();
  const auto whetstones = Stored().item().list().at(sample::kWhetstone).quantity();
  Press("buttonOk");  // the missions' rewards; their points reach two more
  Press("positiveButton");
  Press("buttonOk");  // the first reward shows, although the second was refused
  EXPECT_EQ(Stored().item().list().at(sample::kWhetstone).quantity(), whetstones + 3);
  EXPECT_EQ(Stored().player().dodo(), coins);

  Receive("receiveAll");
  EXPECT_EQ(Stored().item().list().at(sample::kWhetstone).quantity(), whetstones + 3);
  EXPECT_EQ(Stored().player().dodo(), coins + 2000);
  EXPECT_FALSE(journey::FindTouchable("receiveAll"));
}

TEST_F(MissionJourney, CampaignDoublesDailyMissionRewards) {
  support::SetTimeOfDay(world, {12, 0, 0}, 9);  // the second Saturday of the event cycle
  SetCounter(*this, Condition::StageClear, 1);
  Open("mission");
  OpenTab("Daily");
  const uint64_t coins = Stored().player().dodo();
  Receive("Cell0/selectedRoot/buttons/choices/receiveBtn");
  EXPECT_EQ(Stored().player().dodo(), coins + 2 * 2000);
  const auto whetstones = Stored().item().list().at(sample::kWhetstone).quantity();
  ReceiveFirstThreshold();
  EXPECT_EQ(Stored().item().list().at(sample::kWhetstone).quantity(), whetstones + 2 * 3);
}

TEST_F(MissionJourney, HubDialogCompletesImportantGroup) {
  for (const auto type : {Condition::StageClear, Condition::EquipmentLevelUp, Condition::GachaCount})
    SetCounter(*this, type, 2);
  SetCounter(*this, Condition::StageClear, 2, /*groupId=*/1);  // group 1 counts story stages
  const support::HeardSounds heard;
  Open("field_normal");
  const auto loading = audio::Sound::Instance().Preload();
  WaitUntil([&] { return loading.IsDone(); });
  player.CloseArrivalDialogs();
  Press("buttonImportantMission/button");
  const uint64_t exp = Stored().job().list().at(1).exp();
  for (int i = 0; i < 3; ++i) Receive("Cell0/selectedRoot/buttons/choices/receiveBtn");
  EXPECT_EQ(Stored().job().list().at(1).exp(), exp + 150);

  Receive("importantBottomView/receiveButton");
  EXPECT_THAT(Texts(), IsSupersetOf({"A seasoned traveller", "0 / 5"}));  // earlier wins don't count
  EXPECT_THAT(heard.cues, IsSupersetOf({"V011_0002", "V011_0022", "V011_2020"})) << "the guide's voice";
}

TEST_F(MissionJourney, EventChainAdvances) {
  SetCounter(*this, Condition::StageClear, 2);
  Open("mission");
  RefuseNext("/mission/event/complete", net::ApiErrorCode::GuildEventNotJoined);
  Press("Cell0/selectedRoot/buttons/choices/receiveBtn");
  Press("positiveButton");
  WaitUntil([] {
    return Shows("These rewards are for players who joined their guild at least a day before the event began.");
  });
  Press("positiveButton");
  Receive("Cell0/selectedRoot/buttons/choices/receiveBtn");
  ReceiveFirstThreshold();
  EXPECT_THAT(Texts(), AllOf(Contains(HasSubstr("Step 2/3")), Contains("10 / 60")));
}

TEST_F(MissionJourney, LinkLeavesAndReturnsToTab) {
  SetCounter(*this, Condition::StageClear, 2);
  Open("mission");
  OpenTab("Daily");
  EXPECT_FALSE(journey::FindTouchable("Cell0/selectedRoot/buttons/choices/moveBtn")) << "it is complete";
  Press("Cell1/selectedRoot/buttons/choices/moveBtn");
  EXPECT_EQ(Scene(), "dungeon_top");
  Press("back");
  EXPECT_THAT(Texts(), Contains("Keep the road clear"));
}

TEST_F(MissionJourney, RewardWithoutRoomGoesToPresentBox) {
  ChangePlayer("player { inventory_slots: 1 }");
  SetCounter(*this, Condition::StageClear, 1);
  Open("mission");
  OpenTab("Daily");
  Receive("Cell0/selectedRoot/buttons/choices/receiveBtn");
  Stored().mutable_item()->mutable_list()->erase(sample::kWhetstone);  // an existing stack would have room
  const int presents = world.Player().Get<proto::PresentBoxList>().list_size();
  ReceiveFirstThreshold();
  EXPECT_FALSE(Stored().item().list().contains(sample::kWhetstone));
  EXPECT_EQ(world.Player().Get<proto::PresentBoxList>().list_size(), presents + 1);
}

TEST_F(MissionJourney, ScreenFollowsEndOfDayAndEvent) {
  SetCounter(*this, Condition::StageClear, 2);
  Open("mission");
  OpenTab("Daily");
  support::SleepDays(world, 60);
  WaitUntil([] { return !journey::FindTouchable("receiveAll") && !journey::FindTouchable("EventTab/buttonTab"); });
  EXPECT_TRUE(Shows("Keep the road clear"));
  OpenTab("Important");
  EXPECT_TRUE(Shows("Set out on the river road"));
}

TEST_F(MissionJourney, PersonalGuildMissionIsAcceptedAndCancelled) {
  ChangePlayer("item { list { key: 14001 value { item_id: 14001 quantity: 5 } } }");
  JoinGuild(*this, 1);
  for (const uint32_t id : {1, 2}) {  // done in another guild, so still free in this one
    auto& taken = *world.Shared().Get<pmisc::GuildPersonalMissionList>().add_list();
    taken.set_guild_id(2);
    taken.set_mission_id(id);
    taken.set_player_id(id == 1 ? 59201 : sample::kMira);
    taken.set_complete(1);
    world.Edit(sample::kMira, [&taken](world::Request& request) { taken.set_day(world::Today(request)); });
  }
  Open("mission");
  OpenTab("GuildPersonal");
  Press("Cell0/selectedRoot/buttons/choices/acceptBtn");
  WaitForText("You can't accept any more");  // the list is loaded again in the background

  const int lists = Requests("/mission/guild/personal/list");
  RefuseNext("/mission/guild/personal/complete", net::ApiErrorCode::GuildRequiredError);
  Press("Cell0/selectedRoot/buttons/quickClearBtn");
  Press("positiveButton");
  Press("positiveButton");  // closes the refusal's message
  WaitUntil([&] { return Requests("/mission/guild/personal/list") > lists; });

  Press("Cell0/selectedRoot/buttons/choices/cancelBtn");
  Press("positiveButton");
  WaitUntil([] { return !Shows("You can't accept any more"); });
}

TEST_F(MissionJourney, SharedGuildMissionIsAcceptedAndCleared) {
  ChangePlayer("item { list { key: 14001 value { item_id: 14001 quantity: 5 } } }");
  JoinGuild(*this, 1);
  Open("mission");
  OpenTab("GuildShared");
  Press("Cell0/openListBtn");
  RefuseNext("/mission/guild/shared/accept", net::ApiErrorCode::MissionDuplicateError);
  Press("Cell1/selectedRoot/buttons/choices/acceptBtn");
  Press("positiveButton");
  WaitUntil([] { return !net::NetworkDispatcher::Instance().IsBusy(); });  // the guild is loaded again
  EXPECT_TRUE(Shows("This week's shared missions"));
  Press("Cell1/selectedRoot/buttons/choices/acceptBtn");
  WaitForText("3 available");
  EXPECT_THAT(Texts(), AllOf(Contains("Stock the armoury"), Not(Contains("Hold the ford"))));

  const auto experience = [this] { return world.Shared().Get<pmisc::GuildList>().list(0).exp(); };
  const uint64_t before = experience();
  Press("Cell0/selectedRoot/buttons/quickClearBtn");
  Receive("positiveButton");
  WaitForText("1 cleared");
  EXPECT_THAT(Texts(), Not(Contains("Stock the armoury")));
  EXPECT_EQ(experience(), before + 80) << "as its line promises";
  const auto& warehouse = world.Shared().Get<proto::GuildWarehouseHistoryList>().histories();
  EXPECT_EQ(warehouse.rbegin()->item_id(), 5002u) << "the armoury is stocked";
}

}  // namespace
}  // namespace goals
