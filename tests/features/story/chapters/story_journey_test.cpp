#include "engine/scene/build.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/economy/offers/rules/special_shop_context.h"
#include "realtime/service/multiplay_manager.h"
#include "scene/navigation/router.h"
#include "scene/window/window.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/referee/battles.h"

namespace story {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct StoryJourney : support::JourneyTest {
  void ClearUpTo(uint32_t stageId) { (*Stored().mutable_contents()->mutable_list())[1].set_stage_id(stageId); }
  uint32_t Cleared() { return Stored().contents().list().at(1).stage_id(); }
  static std::string Shown(std::string_view part) {
    return engine::simulation::FindVisible(part).Get<engine::Text>()->String();
  }

  // Presses the topmost row or node with that text.
  void PressLabelled(const std::string& words) {
    engine::Button* found = nullptr;
    for (const auto* graphic : engine::DrawingOrder()) {
      const auto* const text = dynamic_cast<const engine::Text*>(graphic);
      if (!text || !text->String().ends_with(words)) continue;
      found = text->Object().GetInParents<engine::Button>();
      if (!found) found = text->Object().Parent()->GetInChildren<engine::Button>();
    }
    ASSERT_TRUE(found) << words;
    engine::simulation::Press(found->Object());
    Settle();
  }
  void Arrive(const std::string& scene) {
    WaitUntil([&] { return Scene() == scene; });
    Settle();
  }
};

TEST_F(StoryJourney, ScenarioIsReadAfterRefusedRequestAndBattleFollows) {
  ClearUpTo(sample::kFirstBattle);
  Open("dungeon_top");
  Press("storyButton");
  Arrive("dungeon_story");
  EXPECT_EQ(Shown("stageText"), "A voice in the mill");
  PressLabelled("Two against one");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Still locked")));
  Press("positiveButton");

  RefuseNext("/battle/scenario/clear");
  Press("startButton");
  Press("positiveButton");
  EXPECT_EQ(Cleared(), 111002u);
  Press("startButton");
  Arrive("adventure");
  Press("skipButton");
  Arrive("dungeon_story");
  EXPECT_THAT(Texts(), Contains(HasSubstr("pearl"))) << "the reward for reading it";
  Press("buttonOk");
  EXPECT_EQ(Shown("stageText"), "Two against one");

  world.Battles().ForceWin();
  player.Touch("startButton");
  WaitUntil([] { return Scene() == "battle_result"; });
  Settle();
  scene::Transition::Back();
  Arrive("dungeon_story");
  EXPECT_EQ(Cleared(), 111004u);
  EXPECT_EQ(Shown("stageText"), "The miller's tale");
}

TEST_F(StoryJourney, StageOfEarlierChapterCanBeReread) {
  Open("dungeon_story");
  Press("buttonStageSlecter");
  PressLabelled("The nest");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Where the lamps went")));
  Press("positiveButton");
  PressLabelled("The lamp on the bridge");
  PressLabelled("The way on");
  PressLabelled("Beyond the ferry");
  Press("closeButton");
  EXPECT_EQ(Shown("chapterNumberText"), "Chapter 1");

  Press("startButton");
  Arrive("adventure");
  Press("skipButton");
  Arrive("dungeon_story");
  EXPECT_EQ(Shown("stageText"), "Beyond the ferry");
  EXPECT_EQ(Requests("/battle/scenario/clear"), 0);
}

TEST_F(StoryJourney, RepeatBattleAppliesToOneStage) {
  Open("dungeon_story");
  const auto setUpRepeat = [this] {
    Press("aroundButtonView/button");
    const auto* const dialog = scene::Window::Instance().Object().GetInChildren<battle::BattleAroundSettingView>(
        engine::SceneObject::Which::ActiveOnly);
    ASSERT_TRUE(dialog);
    engine::simulation::Press(engine::Part<engine::Button>(*dialog, "startButton").Object());
    Settle();
    EXPECT_THAT(Texts(), Contains("Start repeat"));
  };
  PressLabelled("Into the quarry");
  setUpRepeat();
  PressLabelled("Stone that walks");
  EXPECT_THAT(Texts(), Contains("Fight"));

  setUpRepeat();
  player.Touch("startButton");
  WaitUntil([] { return Scene() == "battle"; });
  EXPECT_TRUE(battle::RepeatRun::IsActive());
}

TEST_F(StoryJourney, SalesShowAfterRepeatBattles) {
  ChangePlayer(
      "shop_special_sale { list { key: 1 value { shop_special_sale_id: 1 expired_at: '7fffffff' } } }"
      "player { character_slots: 1 }");
  world.Battles().ForceWin();
  OpenStory(sample::kFirstBattle);
  const auto settings = battle::RepeatSettings::Load(5);
  battle::RepeatRun::Start(settings, sample::kFirstBattle);
  player.Touch("startButton");
  WaitForScene("battle");
  battle::RepeatRun::SetLowBatteryMode(true);  // skips the result screens
  auto& sales = economy::SpecialShopContext::Instance();
  sales.Add({1}, sample::kFirstBattle);
  sales.Add({99}, sample::kFirstBattle);  // unlocked by the next battle, and unknown to this client
  WaitForScene("dungeon_story");
  WaitForScene("battle");
  settings->isCharacterMaxEnd = true;
  WaitForScene("dungeon_story");
  Settle();
  EXPECT_TRUE(Shows("Repeating has ended after battle 2.\nThere is no room for more companions."));
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("The bridge guard's thanks")));
}

TEST_F(StoryJourney, OpenedFeaturesAreAnnouncedAfterSales) {
  ChangePlayer(
      "shop_special_sale { list { key: 1 value { shop_special_sale_id: 1 expired_at: '7fffffff' } } }"
      "functional_tutorial { list { key: 21 value { function_id: 21 step: 0 } } }");
  LogIn();
  economy::SpecialShopContext::Instance().Add({1}, sample::kSaleStage);
  scene::Transition::Jump("dungeon_story");
  Settle();
  EXPECT_THAT(Texts(), Contains(HasSubstr("The bridge guard's thanks")));
  EXPECT_THAT(Texts(), Not(Contains(HasSubstr("Something new has opened")))) << "it would lead away from the sale";
  Press("closeButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Something new has opened")));
}

TEST_F(StoryJourney, RepeatBattleIsResetAfterFailedStart) {
  OpenStory(sample::kFirstBattle);
  Press("aroundButtonView/button");
  Press("startButton");
  EXPECT_THAT(Texts(), Contains("Start repeat"));
  const support::ExpectedError error("Job deck not found");
  const auto decks = std::exchange(*Stored().mutable_job_deck(), {});
  player.Touch("roundButtonView/startButton");
  player.Touch("positiveButton");
  Settle();
  *Stored().mutable_job_deck() = decks;
  EXPECT_FALSE(battle::RepeatRun::IsActive());
  EXPECT_THAT(Texts(), Contains("Fight"));
}

TEST_F(StoryJourney, TutorialPointsAtBattleButtonAgainAfterFailedEntry) {
  ClearUpTo(111011);
  Open("tutorial_dungeon_story05");
  const auto pressTarget = [this] { player.Touch("screenTrigger"); };
  WaitUntil([] { return testing::Value(Texts(), Contains(HasSubstr("Something strong waits"))); });
  Settle();
  Press("TutorialScreen/background");

  world.Battles().ignoresEvents = true;
  pressTarget();
  WaitUntil(realtime::MultiplayManager::InParty);
  world.Battles().HangUp(Stored().player().id());
  player.Touch("positiveButton");
  world.Battles().ignoresEvents = false;
  Settle();
  pressTarget();
  WaitUntil([] { return Scene() == "battle"; });
  EXPECT_EQ(scene::Router::Instance().Histories().back()->name, "tutorial_battle_top");
}

}  // namespace
}  // namespace story
