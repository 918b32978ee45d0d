/*
 * Plays story scenes through the user interface and checks what a reader sees. The tests open the
 * settings screen, jump to the adventure scene with a scenario that is loaded by id or parsed on
 * the spot, and then tap, wait or press buttons there. Pages and movies can move on by themselves,
 * so a plain wait stands for a reader who does nothing.
 */
#include "app/save_data/save_data.h"
#include "audio/bgm_helper.h"
#include "engine/simulation/pointer.h"
#include "features/story/scenarios/load_adventure.h"
#include "features/story/scenarios/rules/scenario_script.h"
#include "scene/back_key_event.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"

namespace story {
namespace {

struct AdventureJourney : support::JourneyTest {
  void Watch(uint32_t scenarioId) {
    const auto loading = LoadScenarioWithPreload(scenarioId);
    Await(loading);
    Watch(loading.Get());
  }
  void Watch(const std::shared_ptr<scene::AdventureArg>& arg) {
    scene::Transition::Jump("adventure", arg);
    WaitUntil([] { return Scene() == "adventure"; });
    Settle();
  }
  // The words are looked for before each tap, so a page that already shows them is not skipped.
  // After 200 taps the helper fails and returns, but the test that called it goes on.
  void TapUntil(const std::string& words) {
    for (int taps = 0; !Shows(words); ++taps) {
      ASSERT_LT(taps, 200) << words;
      player.Touch("tapArea");
    }
  }
  void WaitUntilLeft() {
    WaitUntil([] { return Scene() != "adventure"; });
    Settle();
  }
};

TEST_F(AdventureJourney, ChoiceLeadsOnAndAutoModeIsRemembered) {
  Open("settings");
  Watch(sample::kFirstScenario);
  WaitForText("Dry wick");  // auto mode turns the page
  Press("autoToggle");
  TapUntil(Stored().player().nickname() + "? Good.");
  TapUntil("The notice mentioned supper.");
  Press("Choice1");
  EXPECT_TRUE(Shows("An honest one."));
  // Long enough for auto mode to turn a page, so the unchanged text shows that it is off.
  player.Wait(6);
  EXPECT_TRUE(Shows("An honest one."));

  scene::BackKeyEvent::Press();
  WaitUntilLeft();
  const auto next = LoadScenarioWithPreload(111003);
  Await(next);
  EXPECT_FALSE(next.Get()->isAuto);
}

TEST_F(AdventureJourney, HiddenTextStopsAutoMode) {
  Open("settings");
  const auto arg = std::make_shared<scene::AdventureArg>();
  arg->scenario = std::make_shared<Scenario>(ParseScenario("", "First\nSecond"));
  Watch(arg);
  const auto isHidden = [] { return engine::simulation::FindVisible("messageWindow").Transform().LocalScale().x == 0; };
  Press("windowToggle");
  Press("autoToggle");
  player.Wait(6);
  EXPECT_TRUE(isHidden());
  // This tap brings the window back without turning the page. After that auto mode goes on to the
  // second page by itself.
  Press("tapArea");
  EXPECT_FALSE(isHidden());
  EXPECT_TRUE(Shows("First"));
  WaitForText("Second");
}

TEST_F(AdventureJourney, TapEndsOnlySkippableMovies) {
  Open("settings");
  const auto arg = std::make_shared<scene::AdventureArg>();
  arg->scenario = std::make_shared<Scenario>(
      ParseScenario("", "@ScreenMovie 980000001 - true\nFirst\n@ScreenMovie 980000001 - false false\nSecond"));
  Watch(arg);
  player.Wait(6);
  EXPECT_FALSE(Shows("First"));
  Press("tapArea");
  EXPECT_TRUE(Shows("First"));
  // These taps leave the first page and then fall on the second movie, which still runs to its own
  // end.
  Press("tapArea");
  Press("tapArea");
  EXPECT_FALSE(Shows("Second"));
  WaitForText("Second");
  Settle();
  Press("tapArea");
  WaitUntilLeft();
}

TEST_F(AdventureJourney, OnlyMoviesWithSoundEndTheMusic) {
  Open("settings");
  const auto hasMusic = [] {
    return std::ranges::any_of(engine::SoundDevice::Current().Voices(),
                               [](const engine::Voice& voice) { return voice.cue->name.starts_with("bgm_"); });
  };
  // The movie with sound ends the music, so each round starts it again. With hasSound true no bgm_
  // voice may be left, with false there must be one.
  for (const bool hasSound : {true, false}) {
    audio::BgmHelper::PlayHometown();  // as a screen before the story
    const auto arg = std::make_shared<scene::AdventureArg>();
    arg->scenario = std::make_shared<Scenario>(
        ParseScenario("", hasSound ? "@ScreenMovie 980000002\nFirst" : "@ScreenMovie 980000003\nFirst"));
    Watch(arg);
    player.Wait(1);
    EXPECT_EQ(hasMusic(), !hasSound);
    Press("tapArea");
    WaitForText("First");
    Press("tapArea");
    WaitUntilLeft();
  }
}

TEST_F(AdventureJourney, MissingScriptShowsErrorAndLeavesScene) {
  // Has to stand before the steps that log the error, as an unexpected one fails the test.
  const support::ExpectedError error("There is no scenario 4242.");
  Open("settings");
  Watch(4242);
  EXPECT_TRUE(Shows("couldn't be played"));
  Press("positiveButton");
  WaitUntilLeft();
}

}  // namespace
}  // namespace story
