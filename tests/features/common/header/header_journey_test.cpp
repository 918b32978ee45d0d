/*
 * Drives the header as a player does, by pressing named buttons and the back key, and checks the
 * scene, the dialogs and the requests that result. Most of the tests open a scene first, because
 * the header is looked up among the visible objects. Badge states are written straight into the
 * shared BadgePolling instance, from which the menu badge follows. Two tests go without any
 * buttons: one walks through the content types, the other through the counts of the present box.
 */
#include "engine/scene/build.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "features/common/header/header_menu_view.h"
#include "features/common/header/main_menu/main_menu_view.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/common/unlocks/lock_view.h"
#include "scene/back_key_event.h"
#include "scene/navigation/scene_table.h"
#include "scene/window/window.h"
#include "support/journey_test.h"
#include "ui/buttons/badge_view.h"
#include "ui/carousel/carousel_dialog_view.h"

namespace common {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct HeaderJourney : support::JourneyTest {
  // Looks the header up anew on each call, so it also fits after a change of scene. The result is
  // dereferenced, so a header has to be visible.
  static HeaderMenuView& Header() { return *engine::simulation::FindVisible("header").Get<HeaderMenuView>(); }
  static bool MenuHasBadge() { return engine::Part<ui::BadgeView>(Header().MainMenu(), "badgeView").IsShow(); }
};

TEST_F(HeaderJourney, LockedMenuEntryShowsItsConditionAndNoBadge) {
  // With this single entry in the contents list, Quest is open and Anima is still locked.
  ChangePlayer("contents { list { key: 1 value { contents_id: 1 stage_id: 112001 } } }");
  Open("settings");
  BadgePolling::Instance().SetState(ContentType::Mission, 0);  // the missions are checked every few seconds
  // A badge on a locked entry must not reach the menu button; the same state on the open Quest
  // entry does.
  BadgePolling::Instance().SetState(ContentType::Anima, 1);
  EXPECT_FALSE(MenuHasBadge());
  BadgePolling::Instance().SetState(ContentType::Quest, 1);
  EXPECT_TRUE(MenuHasBadge());

  Press("openButton");
  Press("menuAnima/button");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Lights in the marsh")));
  Press("positiveButton");
  // The back key closes the menu first and leaves the scene alone, which is why the scene is still
  // "settings".
  scene::BackKeyEvent::Press();
  EXPECT_TRUE(engine::simulation::FindAllVisible("menuAnima").empty());
  EXPECT_EQ(Scene(), "settings");

  Press("openButton");
  Press("menuQuest/button");
  EXPECT_EQ(Scene(), "dungeon_top");
}

TEST_F(HeaderJourney, BackButtonRunsInterruptActionsFirst) {
  Open("settings");
  std::vector<std::string> ran;
  auto& back = Header().BackButton();
  back.SetBackButtonEvent([&] { ran.push_back("leave"); });
  back.AddInteruptAction([&] { ran.push_back("first"); });
  // Interrupt actions run last in, first out, one for each press, and the button's own event has
  // its turn when none is left. If the clearing took effect here, "first" would be lost and the
  // second press would already leave.
  back.AddInteruptAction([&] {
    ran.push_back("second");
    back.ClearInteruptAction();  // ignored from in here
  });
  for (int press = 0; press < 3; ++press) {
    scene::BackKeyEvent::Press();
    Settle();
  }
  EXPECT_THAT(ran, ElementsAre("second", "first", "leave"));
}

TEST_F(HeaderJourney, InterceptorDelaysTheHomeButton) {
  Open("settings");
  std::function<void()> proceed;
  // The interceptor keeps the continuation instead of calling it, so the press on the home button
  // has no effect on the scene until the test calls proceed. Had the interceptor not run, proceed
  // would be empty and calling it would throw.
  Header().SetMainMenu(ContentType::Settings, true, [&](auto go, auto) { proceed = go; }, nullptr);
  Press("buttonHome");
  EXPECT_EQ(Scene(), "settings");
  proceed();
  WaitUntil([] { return Scene() == "field_normal"; });
}

TEST_F(HeaderJourney, EveryContentLeadsToAnExistingScene) {
  LogIn();
  const auto& types = *ContentType::Enum_descriptor();
  // Goes by index through the descriptor, since enum numbers may have gaps; a newly added content
  // type is covered without a change here.
  for (int i = 0; i < types.value_count(); ++i) {
    const std::string name = ContentTransition::GetSceneName(ContentType::Enum(types.value(i)->number()));
    // An empty name stands for content without a scene of its own and is accepted.
    EXPECT_TRUE(name.empty() || scene::Data::IsValid(name)) << name;
  }
}

TEST_F(HeaderJourney, TutorialCarouselRecordsItsStepOnce) {
  ChangePlayer("functional_tutorial { list { key: 1017 value { function_id: 1017 step: 0 } } }");
  Open("settings");
  for (const auto id : {proto::FunctionalTutorialID::Shop, proto::FunctionalTutorialID::Roriz}) {
    // Both carousels are shown and closed, yet the count below is 1: one of the two launches sends
    // nothing.
    const auto shown = CarouselDialogLauncher::Launch(id);
    Press("closeButton");
    WaitUntil([&] { return shown.IsDone(); });
  }
  EXPECT_EQ(Requests("/functional/tutorial/set"), 1);
  EXPECT_EQ(Stored().functional_tutorial().list().at(1017).step(), 2u);
}

TEST_F(HeaderJourney, LockViewReleasesOnlyUnlockableContent) {
  struct Latch : ILock {
    bool IsUnlocked() const override { return isOpen; }
    // Turns false again once the latch is open, so it can't be released twice.
    bool CheckUnlockable() const override { return isReady && !isOpen; }
    void Unlock() override { isOpen = true; }
    bool isReady = false, isOpen = false;
  };
  Open("settings");
  const auto latch = std::make_shared<Latch>();
  auto& view = engine::Build<LockView>();
  view.SetLock(latch);
  std::vector<std::string> events;
  view.Subscriptions() << view.LockObservable().Subscribe([&](auto) { events.push_back("closed"); })
                       << view.LockDeletedAsObservable().Subscribe([&](auto) { events.push_back("broken"); })
                       << view.UnlockObservable().Subscribe([&](auto) { events.push_back("released"); });
  // The latch isn't ready yet, so this press reports "closed" and releases nothing. The second
  // press, after isReady is set, brings "broken" and then "released".
  Press("lockObj");
  latch->isReady = true;
  Press("lockObj");
  WaitUntil([&] { return events.size() == 3; });
  EXPECT_THAT(events, ElementsAre("closed", "broken", "released"));
  Press("openButton");  // touches pass again
}

TEST_F(HeaderJourney, PresentCountIsKeptUntilTheBoxIsEmpty) {
  LogIn();
  auto& polling = BadgePolling::Instance();
  // Pairs of the count written and the count kept, in order: 1 after 5 is ignored, 7 is bigger and
  // replaces it, and 0 resets although it is smaller.
  const std::pair<int, int> writesAndStates[] = {{5, 5}, {1, 5}, {7, 7}, {0, 0}};
  for (const auto& [written, state] : writesAndStates) {
    polling.SetStateWhenBigger(ContentType::PresentBox, written);
    EXPECT_EQ(polling.GetBadgeState(ContentType::PresentBox), state);
  }
}

TEST_F(HeaderJourney, MenuLeadsFromTheHubIntoTheRoom) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("openButton");
  // Pressed through the simulation itself rather than the fixture's Press; the disabled entry
  // still answers with the reason.
  engine::simulation::Press("menuLobby/button");  // disabled
  WaitForText("You are in no party.");
  Press("menuHideout/button");
  player.CloseArrivalDialogs();
  Press("helpButton/button");
  EXPECT_THAT(Texts(), Contains("Show me how it works"));
}

TEST_F(HeaderJourney, EveryWebPageButtonFindsItsPage) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("liveButton/button");
  Press("broadcastButton");
  WaitForText("Go live");
  Press("closeButton");
  // This content opens as a page over the scene, so it is closed like the page before it.
  ContentTransition::Jump(ContentType::Walkthrough);
  WaitForText("Getting stronger");
  Press("closeButton");
  scene::Transition::Jump("settings");
  Settle();
  Press("helpButton/button");
  WaitForText("What are front and rear?");
}

TEST_F(HeaderJourney, HelpMenuOpensTheTutorial) {
  Open("blacksmith");
  Press("helpButton/button");
  // Searches the window again on each call, so the same check serves before and after the press.
  // The first result has to be false, or the second would prove nothing.
  const auto isOpen = [&window = scene::Window::Instance().Object()] {
    return window.GetInChildren<ui::CarouselDialogView>(engine::SceneObject::Which::ActiveOnly) != nullptr;
  };
  EXPECT_FALSE(isOpen());
  Press("tutorialButton");
  EXPECT_TRUE(isOpen());
}

}  // namespace
}  // namespace common
