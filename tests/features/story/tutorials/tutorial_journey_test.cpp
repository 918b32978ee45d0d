/*
 * Builds tutorials over a window with two plain buttons and checks which presses get through to
 * them. Play runs a sequence made with TutorialBuilder, and PlayScript turns script text into such
 * a sequence. Clicks and the end of the tutorial are written to one string in the order they
 * happen, so a test can tell a blocked press, a press let through and a tutorial that broke off.
 */
#include "app/stored_data/job_deck_queries.h"
#include "engine/scene/build.h"
#include "engine/simulation/pointer.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "features/story/tutorials/adventure/tutorial_adventure.h"
#include "features/story/tutorials/node_makers.h"
#include "features/story/tutorials/tutorial_builder.h"
#include "features/story/tutorials/visibility_handlers.h"
#include "net/api/battle_api.h"
#include "pmaster/item.pb.h"
#include "proto/enum_item.pb.h"
#include "scene/back_key_event.h"
#include "scene/window/window.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "ui/tutorial_targets/tutorial_events.h"

namespace story {
namespace {

using ui::TutorialEvCode;

// The scripts below refer to these two codes by name, so a change here has to be made in the
// script texts as well.
constexpr auto kMarked = TutorialEvCode::Field_RorizShopButton;
constexpr auto kReported = TutorialEvCode::Gacha_NotifyResultEffectCompleted;

// The observable is taken by value and so lives in the coroutine's frame during the wait. The
// screen and the talk are references and must last until Start is done.
engine::Task<> TalkAfter(rx::Observable<rx::Unit> waited, TutorialScreen& screen, TutorialAdventure& talk) {
  co_await engine::EndOf(waited);
  co_await talk.Start(screen, {});
}

// A screen with two buttons; "marked" is a tutorial target.
struct TutorialJourney : support::JourneyTest {
  TutorialJourney() {
    LogIn();
    marked = AddButton("marked", "MiddleLeft");
    other = AddButton("other", "UpperRight");
    owned << ui::TutorialEventMaker::BindToButton(*marked, kMarked);
  }

  // The name is captured by value because the handler outlives this call. A click adds it with a
  // space, while the end of a tutorial adds "end" without one.
  engine::Button& AddButton(const std::string& name, const std::string& place) {
    auto& layer = scene::Window::Instance().GetChild(scene::Window::Hierarchy::IndicatorUI);
    const auto layout = engine::Layout::Parse(R"({ "@at": ")" + place + "\" }");
    auto& button = engine::Build<engine::Button>({.parent = &layer, .name = name, .layout = layout});
    owned << button.ObserveClick().Subscribe([this, name](auto) { heard += name + ' '; });
    return button;
  }
  // Presses the point on the screen where the button is now, not the button itself, so a mask
  // lying over it can catch the press.
  void Tap(const engine::Weak<engine::Button>& button) {
    engine::simulation::PressAt(ScreenBounds(button->Rectangle()).Center());
    Settle();
  }
  // The action is the last step of the sequence, so "end" is missing when an earlier step fails or
  // still waits.
  void Play(TutorialBuilder& builder) {
    owned << builder.FromAction([this] { heard += "end"; }).SetDisposeAtPlayEnd(true).BuildOnWindow();
    Settle();
  }
  void PlayScript(const std::string& text) {
    const auto scenario = std::make_shared<Scenario>(ParseScenario("tale.txt", "*Here\n" + text));
    const auto prepare = [scenario](TutorialAdventure& adventure) { adventure.Prepare(scenario); };
    Play(TutorialBuilder().WithAdventure(0, prepare).StartAdventure("Here"));
  }

  engine::Weak<engine::Button> marked, other;
  std::string heard;
  // Declared last and therefore destroyed first, which ends the subscriptions before the string
  // they write to is gone.
  rx::CompositeDisposable owned;
};

TEST_F(TutorialJourney, OnlyTargetCanBePressed) {
  Play(TutorialBuilder()
           .FadeInBackground()
           .SetupNavigation(BalloonPreset::LeftBottom(), NavigatorPreset::Of(3))
           .LoopNavigation("Tutorial/Field06_{0}", 1, 2)
           .PointToAndWaitEvent(kMarked, ScreenMask::Shape::Circle, engine::Anchor::UpperCenter));
  EXPECT_TRUE(Shows("Maren") && Shows("your own home"));
  // While the navigator talks, a press anywhere turns the page and reaches no button: the first
  // tap leads from text 1 to text 2, the second to the pointer.
  Tap(marked);
  EXPECT_TRUE(Shows("When adventure calls"));
  Tap(other);
  EXPECT_FALSE(Shows("Maren"));

  Tap(other);
  marked->SetInteractable(false);
  Tap(marked);
  EXPECT_EQ(heard, "");
  marked->SetInteractable(true);
  // The opening in the mask has to follow the button to its new place. After the press the
  // tutorial is over and the other button works again.
  marked->Rectangle().SetAnchoredPosition({700, 0});
  Settle();
  Tap(marked);
  Tap(other);
  EXPECT_EQ(heard, "marked endother ");
}

TEST_F(TutorialJourney, ReservedWaitCatchesEarlyNotification) {
  owned << marked->ObserveClick().Subscribe([](auto) { ui::TutorialEventSystem::Notify(kReported); });
  PlayScript(R"(Hello, {player_name}.
                @Tutorial WaitEvent Gacha_NotifyResultEffectCompleted true
                @Tutorial PointTo Field_RorizShopButton Rectangle LowerCenter
                @Tutorial WaitEvent Gacha_NotifyResultEffectCompleted
                @Tutorial WaitEvent Gacha_NotifyResultEffectCompleted)");
  EXPECT_TRUE(Shows("Hello, " + Stored().player().nickname()));
  // This tap only closes the text. The next one reports the event while the script still points at
  // the button, before any plain WaitEvent has begun. The reservation made with true keeps that
  // report for the first of them, and the second needs a new one.
  Tap(other);
  Tap(marked);
  EXPECT_EQ(heard, "marked ");
  ui::TutorialEventSystem::Notify(kReported);
  EXPECT_EQ(heard, "marked end");
}

TEST_F(TutorialJourney, ClosedCarouselBlocksGameAgain) {
  PlayScript(R"(@Tutorial DialogCarousel 891100211
                @Tutorial InputEvent Field_RorizShopButton)");
  Press("closeButton");
  // With the dialog closed the press is blocked again, so it leaves no trace in the result.
  Tap(other);
  Tap(marked);
  EXPECT_EQ(heard, "marked end");
}

TEST_F(TutorialJourney, ErrorEndsTutorial) {
  const std::pair<const char*, const char*> cases[] = {
      {"@Tutorial MaskTo Gacha_LumpButton Circle", "tale.txt:2: Event code does not exists. code:Gacha_LumpButton."},
      {"@Tutorial WaitEvent Gacha_LumpButton true\n@Tutorial WaitEvent Gacha_LumpButton true", "Already reserved"},
      {"@Tutorial DialogCarousel 12_x", "Invalid resource id:x."},
      {"@Tutorial Custom", "Custom function is not set."},
  };
  for (const auto& [script, message] : cases) {
    const support::ExpectedError error(message);
    heard.clear();
    PlayScript(script);
    // The press arrives although the script did not finish: an error takes the mask away but adds
    // no "end".
    Tap(other);
    EXPECT_EQ(heard, "other ") << script;
  }
}

TEST_F(TutorialJourney, DestroyedTargetEndsTutorial) {
  Play(TutorialBuilder().WaitEvent(kMarked));
  marked->Object().Destroy();
  Settle();
  Tap(other);
  EXPECT_EQ(heard, "other ");
}

// A waiting step ends without an error when the client closes.
TEST_F(TutorialJourney, ClosingClientEndsTutorialWithoutError) {
  // Completed after the window is gone, when one tutorial waits for it in a coroutine and the
  // other in an observable step. Neither may go on to its next step, so no "end" is heard.
  rx::Subject<rx::Unit> waited;
  const auto talkLater = [&waited](TutorialScreen& screen, TutorialAdventure& talk) {
    return TalkAfter(waited, screen, talk);
  };
  const auto prepare = [](TutorialAdventure& adventure) { adventure.Prepare(std::make_shared<Scenario>()); };
  Play(TutorialBuilder().WithAdventure(0, prepare).FromAdventureSequence(talkLater));
  Play(TutorialBuilder().FromObservable([&waited] { return waited.Observe(); }).FadeInBackground());
  scene::Window::Instance().Object().Destroy();
  waited.OnCompleted();
  EXPECT_EQ(heard, "");
}

TEST_F(TutorialJourney, LockedOutPlayerIsFreedAfterTimeout) {
  // An unusable target, or an event that does not come, frees the player during the wait, and the
  // press on the other button counts. A usable target keeps the lock. That case has to be last,
  // because its tutorial still covers the screen afterwards.
  const struct {
    const char* script;
    bool isUsable;
    const char* heard;
  } cases[] = {
      {"@Tutorial InputEvent Field_RorizShopButton", false, "other "},
      {"@Tutorial WaitEvent Gacha_NotifyResultEffectCompleted", true, "other "},
      {"@Tutorial InputEvent Field_RorizShopButton", true, ""},
  };
  for (const auto& c : cases) {
    heard.clear();
    marked->SetInteractable(c.isUsable);
    PlayScript(c.script);
    player.Wait(13);
    Tap(other);
    EXPECT_EQ(heard, c.heard) << c.script;
  }
}

TEST_F(TutorialJourney, HidesForRefusedRequestsAndQuitQuestion) {
  Play(TutorialBuilder().AddVisibilityHandlers({TutorialBackKeyHandler::Handle(owned)}).WaitEvent(kMarked));
  RefuseNext("/battle/scenario/clear");
  // The empty error handler takes the refusal, so that only the dialog is left to deal with.
  owned << net::BattleApi::ScenarioClear(sample::kFirstScenario).Observe().Subscribe({}, [](auto) {});
  Press("positiveButton");
  // The second round shows that the tutorial hides again after it has come back once.
  for (int round = 0; round < 2; ++round) {
    scene::BackKeyEvent::Press();
    Press("negativeButton");
  }
  Tap(other);
  Tap(marked);
  EXPECT_EQ(heard, "marked end");
}

TEST_F(TutorialJourney, NodeMakersMarkFirstMatchingNode) {
  const auto targetOf = [](auto code) {
    return ui::TutorialEventSystem::Contains(code) ? ui::TutorialEventSystem::Get(code)->Rectangle() : nullptr;
  };
  pmaster::Item item;
  item.set_type(proto::ItemCategory::EquipmentLevelUpMaterial);
  item.set_sub_category(1);
  item.set_rank(2);
  const MaterialItemNodeMaker materials;
  owned << materials.Mark(*other, item);
  item.set_rank(1);
  // Kept apart from the other marks so that it can be taken back halfway. Rank 2 did not match
  // before, so this is the first match, and the mark after it does not replace it. Once it is
  // disposed, a new call can mark the other button.
  const rx::Disposable first = materials.Mark(*marked, item);
  owned << materials.Mark(*other, item);
  EXPECT_EQ(targetOf(TutorialEvCode::Blacksmith_LevelUpItemNode), &marked->Rectangle());
  first.Dispose();
  owned << materials.Mark(*other, item);
  EXPECT_EQ(targetOf(TutorialEvCode::Blacksmith_LevelUpItemNode), &other->Rectangle());

  const uint64_t worn = app::CurrentJobDeck(app::StoredContext::Instance())->line1_main_front();
  const EquippedWeaponNodeMaker weapons(TutorialEvCode::Blacksmith_EquippedWeaponNode);
  // An id other than that of the worn weapon must not be marked, even when it is offered first.
  owned << weapons.Mark(*other, worn + 1);
  owned << weapons.Mark(*marked, worn);
  EXPECT_EQ(targetOf(TutorialEvCode::Blacksmith_EquippedWeaponNode), &marked->Rectangle());
}

}  // namespace
}  // namespace story
