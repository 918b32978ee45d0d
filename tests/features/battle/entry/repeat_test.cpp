#include <gmock/gmock.h>

#include "app/busy/shared_interactable_mask.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/toggle.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "proto/battle_result.pb.h"
#include "scene/navigation/scene_table.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "ui/messages/notices.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

struct RepeatBattle : support::JourneyTest {
  static RepeatSettingsPtr StartRun(int32_t battles) {
    const auto settings = RepeatSettings::Load(battles);
    RepeatRun::Start(settings, sample::kFirstBattle);
    return settings;
  }
  // Announces a change of the scene, as the router does.
  static void Visit(const char* scene) {
    const auto& row = scene::Data::Get(scene);
    scene::LifeCycle::Bind(*scene::Data::New(row, nullptr, std::make_shared<scene::History>()));
  }
  static void VisitBattle() {
    for (const char* scene : {"battle", "battle_result", "dungeon_story"}) Visit(scene);
  }
  // Finishes a battle, and returns whether the run starts another one.
  bool GoesOnAfterABattle() {
    VisitBattle();
    bool hasEntered = false;
    const auto canEnter = [](uint32_t stageId) { return stageId == sample::kFirstBattle; };
    Await(RepeatRun::Next({canEnter, [&hasEntered] { return hasEntered = true; }}));
    return hasEntered;
  }
};

TEST_F(RepeatBattle, StopsAfterItsCountOrADefeat) {
  LogIn();
  StartRun(2);
  EXPECT_TRUE(GoesOnAfterABattle());
  EXPECT_FALSE(GoesOnAfterABattle());
  EXPECT_FALSE(RepeatRun::IsActive());

  const auto settings = StartRun(5);
  RepeatRun::Lose();
  EXPECT_TRUE(GoesOnAfterABattle());
  settings->isDeadEnd = true;
  EXPECT_TRUE(GoesOnAfterABattle()) << "that defeat is past";
  RepeatRun::Lose();
  EXPECT_FALSE(GoesOnAfterABattle());
  WaitForText("Repeating has ended after battle 3.\nYou are defeated.");
}

TEST_F(RepeatBattle, StartsNoBattleWhileAReplyIsAwaited) {
  LogIn();
  StartRun(2);
  VisitBattle();
  bool hasEntered = false;
  const auto next = RepeatRun::Next({[](uint32_t) { return true; }, [&hasEntered] { return hasEntered = true; }});
  player.Wait(0.5);
  rx::Guard reply = app::LockInput(app::InteractableMask::Network);  // the player has pressed the start button
  player.Wait(2);
  EXPECT_FALSE(hasEntered);
  reply.Dispose();
  player.Wait(0.5);
  EXPECT_TRUE(hasEntered);
}

TEST_F(RepeatBattle, EndsWhenThePlayerOpensAnotherScreen) {
  LogIn();
  StartRun(5);
  Visit("shop");
  EXPECT_FALSE(RepeatRun::IsActive());
  StartRun(5);
  EXPECT_TRUE(GoesOnAfterABattle());
  Visit("shop");
  EXPECT_FALSE(RepeatRun::IsActive());
}

TEST_F(RepeatBattle, EndsWhenThePlayerLeavesTheParty) {
  LogIn();
  RepeatRun::Start(RepeatSettings::Load(5), sample::kFirstBattle, RepeatRole::Member);
  EXPECT_FALSE(GoesOnAfterABattle()) << "the stage's own screen has opened, and not the lobby";
}

TEST_F(RepeatBattle, StopsOnSelectedConditions) {
  auto& data = Stored();
  data.mutable_job()->mutable_list()->at(1).set_level(50);
  data.mutable_item()->mutable_list()->at(sample::kSmallPotion).set_quantity(99 * 2000);
  for (const uint64_t original : {501u, 503u}) {  // a weapon and an accessory
    auto piece = data.equipment().list().at(original);
    for (uint64_t id = original * 10000; id < original * 10000 + 400; ++id) {
      piece.set_id(id);
      (*data.mutable_equipment()->mutable_list())[id] = piece;
    }
  }
  LogIn();
  EXPECT_EQ(FindReasonToStop({}, 1), FinishReason::None);
  EXPECT_EQ(FindReasonToStop({.isLevelMaxEnd = true}, 1), FinishReason::LvMax);
  EXPECT_EQ(FindReasonToStop({.isCharacterMaxEnd = true}, 1), FinishReason::CharaMax);
  EXPECT_EQ(FindReasonToStop({.isAccessoryMaxEnd = true}, 1), FinishReason::AccessoryMax);
  EXPECT_EQ(FindReasonToStop({.isBagMaxEnd = true}, 1), FinishReason::BagMax);
}

TEST_F(RepeatBattle, ShowsTheAdditionalBattlesOfPasses) {
  Stored().mutable_vip()->set_rank(1);
  LogIn();
  const auto settings = RepeatSettings::Load(1000);
  EXPECT_EQ(settings->battles, 362);
  const rx::Disposable dialog = BattleAroundSettingView::Open(settings, BattleAroundSettingView::Use::BeforeRun);
  WaitForText("2 of them come with your passes");
  Settle();
  const auto& toggle = engine::simulation::FindVisible("lowBatteryToggle").Transform();
  const glm::vec3 place = toggle.Position();
  settings->battles = 1;
  Settle();
  EXPECT_FALSE(Shows("of them come with your passes"));
  EXPECT_EQ(toggle.Position(), place) << "the switches stay while the slider moves";
}

TEST_F(RepeatBattle, QuestionBeforeABackgroundRunTellsItsPayAndLimits) {
  ChangePlayer("player { character_slots: 1 }");
  Open("dungeon_weekmonster");
  for (const char* button : {"Cell0/stageButton", "aroundButtonView/button", "backgroundToggle", "startButton"})
    Press(button);
  EXPECT_TRUE(Shows("for 25% of the usual dodos and experience"));
  EXPECT_TRUE(Shows("Places left for companions: 0"));
}

TEST_F(RepeatBattle, KeepsTheModeWhenItsDialogOpensAgain) {
  LogIn();
  const auto settings = RepeatSettings::Load(9);
  settings->mode = RepeatSettings::Mode::Background;
  const rx::Disposable dialog = BattleAroundSettingView::Open(settings, BattleAroundSettingView::Use::BeforeRun);
  Settle();
  EXPECT_EQ(settings->mode, RepeatSettings::Mode::Background);
}

TEST_F(RepeatBattle, KeepsConditionsThatABackgroundRunIgnores) {
  LogIn();
  const auto settings = RepeatSettings::Load(9);
  settings->isDeadEnd = settings->isBagMaxEnd = true;
  const rx::Disposable dialog = BattleAroundSettingView::Open(settings, BattleAroundSettingView::Use::BeforeRun);
  const auto isOn = [](const char* toggle) {
    return engine::simulation::FindVisible(toggle).Get<engine::Toggle>()->IsOn();
  };
  Settle();
  EXPECT_TRUE(isOn("bagMaxEndToggle"));

  Press("backgroundToggle");
  EXPECT_TRUE(isOn("deadEndToggle"));
  EXPECT_FALSE(isOn("bagMaxEndToggle"));
  EXPECT_TRUE(settings->isBagMaxEnd);
  Press("backgroundToggle");
  EXPECT_TRUE(isOn("bagMaxEndToggle"));
}

TEST_F(RepeatBattle, SumsItsRewardsAndSavesItsOptionsAfterAVictory) {
  LogIn();
  StartRun(3)->isDeadEnd = true;
  EXPECT_FALSE(RepeatSettings::Load()->isDeadEnd);
  proto::BattleClear clear;
  const support::ExpectedError unknownKind("invalid bonus type : 77");
  (*clear.mutable_rewards())[4].add_ok()->set_target_type(77);  // a type that only newer servers know
  auto& reward = *(*clear.mutable_rewards())[4].add_ok();
  reward.set_target_type(static_cast<uint32_t>(common::BonusType::Item));
  reward.set_target_id(sample::kSmallPotion);
  reward.set_quantity(2);
  RepeatRun::Win(clear);
  RepeatRun::Win(clear);
  EXPECT_TRUE(RepeatSettings::Load()->isDeadEnd);

  common::Bonuses won;
  const rx::Guard watch(RepeatRun::ObserveRewards().Subscribe([&won](const common::Bonuses& sums) { won = sums; }));
  ASSERT_EQ(won.size(), 1u);
  EXPECT_EQ(won[0].quantity, 4u);

  RepeatRun::OpenSettings();
  Press("endButton");
  EXPECT_FALSE(RepeatRun::IsActive());
}

TEST_F(RepeatBattle, PlaysItsBattlesFromTheStoryWithoutATouch) {
  const uint64_t exp = Stored().job().list().at(1).exp();
  world.Battles().ForceWin();
  OpenStory(sample::kFirstBattle);
  StartRun(2);
  player.Touch("startButton");
  WaitForScene("battle");
  RepeatRun::SetLowBatteryMode(true);  // no result screens
  WaitUntil([] { return RepeatRun::BattlesLeft() == 1; });
  WaitForScene("battle");
  WaitUntil([] { return !RepeatRun::IsActive(); });
  EXPECT_EQ(Stored().job().list().at(1).exp(), exp + 2 * 35);
}

TEST_F(RepeatBattle, ShowsNoticesBetweenItsBattles) {
  world.Battles().ForceWin();
  OpenStory(sample::kFirstBattle);
  StartRun(2);
  player.Touch("startButton");
  WaitForScene("battle");
  ui::PostNoticeOnceScreenIsFree("Achieved: Veteran").Forget();
  WaitForText("Achieved: Veteran");
  EXPECT_TRUE(RepeatRun::IsActive());
}

}  // namespace
}  // namespace battle
