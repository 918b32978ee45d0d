/*
 * Drives the router through whole transitions in a simulated client and checks the history, the
 * input mask and the error paths. Go starts a request and sees its transition through, while Way
 * gives the history from the oldest scene to the current one. Tests that need a scene to behave in
 * a certain way register a builder under its name, whose root then runs in StartAsync. Requests
 * that should have no effect are made outside Go, followed at most by a single step of the loop.
 */
#include "scene/navigation/router.h"

#include <gmock/gmock.h>

#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"
#include "app/settings/graphics_settings.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/toggle.h"
#include "scene/args/start_args.h"
#include "scene/navigation/root_behaviour.h"
#include "scene/navigation/scene_navigator.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"
#include "scene/window/elements.h"
#include "support/expected_error.h"
#include "support/fake_error_dialogs.h"
#include "support/scene_client.h"

namespace scene {
namespace {

// The number tells the arguments apart when a scene reports which one it was given.
struct Note : SceneArg {
  explicit Note(int value) : value(value) {}
  int value;
};

class RouterTest : public testing::Test {
 protected:
  RouterTest() {
    // Counts the dialogs in place of opening them; the comma expression then returns an empty
    // Disposable.
    Surroundings::Instance().openQuitDialog = [this] { return ++quitDialogs, rx::Disposable(); };
    journey.Boot();
  }

  support::SceneClient journey;
  int quitDialogs = 0;
};

TEST_F(RouterTest, KeepsTheHistory) {
  // Next replaces the current scene, Jump adds one above it and Back removes it. Jumping to the
  // scene that is already current adds nothing, and jumping to field_normal drops what was below.
  // The scene homebranch only decides, so field_normal stands in its place.
  const struct {
    State state;
    const char* name;
    const char* way;
  } steps[] = {
      {State::Next, "homebranch", "field_normal"},
      {State::Jump, "shop", "field_normal shop"},
      {State::Next, "gacha", "field_normal gacha"},
      {State::Jump, "gacha", "field_normal gacha"},
      {State::Jump, "dungeon_top", "field_normal gacha dungeon_top"},
      {State::Back, "", "field_normal gacha"},
      {State::Jump, "field_normal", "field_normal"},
  };
  for (const auto& step : steps) {
    journey.Go([&] { Transition::Exec({step.state, step.name}); });
    EXPECT_EQ(journey.Way(), step.way);
  }
  // A single scene is left in the history, so going back asks whether to quit and the scene stays.
  Transition::Back();
  journey.loop.Step();
  EXPECT_EQ(quitDialogs, 1);
  EXPECT_EQ(journey.Way(), "field_normal");
}

TEST_F(RouterTest, InvalidRequestKeepsTheCurrentScene) {
  journey.Go([] { Transition::Next("homebranch"); });
  // The request is refused with an exception in the call itself, before the mask is set or the
  // history changes.
  EXPECT_THROW(Transition::Next("nowhere"), engine::ArgumentError);
  EXPECT_THROW(Transition::Jump(""), engine::ArgumentError);
  EXPECT_EQ(journey.Way(), "field_normal");
  EXPECT_FALSE(journey.IsMasked());
  // A refused request must not leave the router busy, or this jump would be ignored.
  journey.Go([] { Transition::Jump("shop"); });
}

TEST_F(RouterTest, IgnoresRequestsDuringATransition) {
  journey.Go([] { Transition::Next("homebranch"); });
  // The checks run inside the callback, while the transition to shop has begun but not ended.
  journey.Go([&] {
    Transition::Jump("shop");
    EXPECT_TRUE(journey.IsMasked());
    EXPECT_NE(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
    // The frame rate is raised to 60 for the transition, whatever the settings say.
    EXPECT_EQ(engine::AppServices().screen.targetFrameRate, 60);
    // This request is dropped and not queued: the history below ends with shop.
    Transition::Jump("gacha");
  });
  EXPECT_EQ(journey.Way(), "field_normal shop");
  EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
}

TEST_F(RouterTest, EarlyTouchesDontReachTheNextScene) {
  // The scene owns the toggle, so the test holds a weak reference, which is filled when the
  // builder runs.
  engine::Weak<engine::Toggle> toggle;
  engine::Scenes::Register("shop", [&toggle] {
    toggle = engine::Build<BlankRootBehaviour>().Object().Add<engine::Toggle>();
    // The toggle covers the whole screen, so the touch at (100, 100) hits it.
    toggle->Rectangle().Fill();
  });
  const auto touch = [this] {
    engine::Input::Current().PointerDown(0, {100, 100});
    engine::Input::Current().PointerUp(0, {100, 100});
    journey.loop.Step();
  };
  journey.Go([] { Transition::Jump("shop"); });
  touch();  // before the scene's first picture was shown
  EXPECT_FALSE(toggle->IsOn());
  touch();
  EXPECT_TRUE(toggle->IsOn());
}

// Records its argument.
struct NoteRoot : RootBehaviour {
  engine::Task<> StartAsync(Scene& scene) override {
    // GetArg returns what this transition passed, GetHistoryArg what the history keeps for the
    // scene.
    const auto arg = scene.GetArg<Note>(), kept = scene.GetHistoryArg<Note>();
    given.push_back({arg ? arg->value : 0, kept ? kept->value : 0});
    // Replaces the kept argument, which a later return to the scene will find.
    scene.SetArg(std::make_shared<Note>(7));
    co_return;
  }
  // Static, because the root goes away with its scene while the test reads the list afterwards.
  // Tests that compare it have to clear it first.
  static inline std::vector<std::pair<int, int>> given;
};

TEST_F(RouterTest, NavigatorEndsWithItsScene) {
  std::optional<SceneNavigator> navigator;
  std::string hooked;
  rx::CompositeDisposable watch;
  // A navigator needs a bound scene, so it is made here when shop is bound; until then the
  // optional is empty.
  watch << LifeCycle::ObserveBind().Subscribe([&](Scene* scene) {
    if (scene->Name() != "shop") return;
    navigator.emplace(*scene);
    // A hook that returns true takes over the request. For gacha the assignment notes the name and
    // the expression yields true, so the scene isn't left; for other names it yields false.
    navigator->AddHook([&](const std::string& name, auto&) { return name == "gacha" && !(hooked = name).empty(); });
  });
  journey.Go([] { Transition::Next("homebranch"); });
  journey.Go([] { Transition::Jump("shop"); });
  navigator->JumpScene("gacha");
  EXPECT_EQ(hooked, "gacha");
  journey.Go([&] { navigator->JumpScene("mission"); });
  // The scene mission is current now, so both requests through the navigator of shop have to be
  // ignored.
  navigator->JumpScene("vip");
  navigator->ExitCurrentState();
  journey.loop.Step();
  EXPECT_EQ(journey.Way(), "field_normal shop mission");
  journey.Go([] { Transition::Back(); });
  // With shop current again, leaving through its navigator works and leads to field_normal.
  journey.Go([&] { navigator->ExitCurrentState(); });
  EXPECT_EQ(journey.Way(), "field_normal");
}

TEST_F(RouterTest, ReturningRestoresTheScenesArgument) {
  engine::Scenes::Register("shop", [] { engine::Build<NoteRoot>(); });
  NoteRoot::given.clear();
  journey.Go([] { Transition::Jump("shop", std::make_shared<Note>(1)); });
  journey.Go([] { Transition::Jump("gacha"); });
  journey.Go([] { Transition::Back(std::make_shared<Note>(2)); });
  // On the first visit the passed argument is also the kept one, hence (1, 1). StartAsync then
  // keeps 7, so the return with 2 gives (2, 7).
  EXPECT_THAT(NoteRoot::given, testing::ElementsAre(std::pair(1, 1), std::pair(2, 7)));
}

struct OpenDialog : IDialog {
  void Show(engine::SceneObject&) override {}
  void ChangeParent(engine::SceneObject&) override {}
  // Only reports the end; the window learns from this signal that the dialog is gone.
  void Dispose() override { disposed.OnNext({}); }
  rx::Observable<rx::Unit> ObserveDisposed() override { return disposed.Observe(); }
  rx::Subject<rx::Unit> disposed;
};

// The first scene leads to the second without a picture of its own.
TEST_F(RouterTest, LongBlackScreensShowThatTheyLoadUnlessADialogIsOpen) {
  // Moves on after 0.6 seconds and never finishes its own start, so the screen stays black from
  // one scene to the next.
  struct PassingRoot : RootBehaviour {
    engine::Task<> StartAsync(Scene&) override {
      co_await engine::Seconds(0.6f);
      Transition::Next("mission");
      co_await engine::Never();
    }
  };
  struct SlowRoot : RootBehaviour {
    // Lasts longer than the wait for the indicator, so the scene is still loading when the dialog
    // opens and closes.
    engine::Task<> StartAsync(Scene&) override { co_await engine::Seconds(2); }
  };
  engine::Scenes::Register("shop", [] { engine::Build<PassingRoot>(); });
  engine::Scenes::Register("mission", [] { engine::Build<SlowRoot>(); });
  bool isShown = false;
  // Declared after isShown and so destroyed before it, which ends the subscription while the
  // variable still exists.
  const rx::Guard watching(
      app::ConnectIndicator::Instance().ObserveShown().Subscribe([&](bool shown) { isShown = shown; }));
  const double begin = journey.loop.Time().unscaled;
  Transition::Jump("shop");
  journey.StepUntil([&] { return isShown; });
  EXPECT_TRUE(journey.IsMasked());
  // The wait counts from the first jump: 0.6 seconds in shop and about 0.4 in mission. If it began
  // anew with mission, the indicator would come after 1.6 seconds, outside the tolerance.
  EXPECT_NEAR(journey.loop.Time().unscaled - begin, 1, 0.2);

  const auto dialog = std::make_shared<OpenDialog>();
  Window::Instance().RequestDialog(dialog);
  // An open dialog hides the indicator at once, and closing it brings the indicator back without a
  // new wait.
  EXPECT_FALSE(isShown);
  dialog->Dispose();
  EXPECT_TRUE(isShown);
  journey.Arrive("mission");
  EXPECT_FALSE(isShown);
}

TEST_F(RouterTest, FailedStartLeadsToTheTitle) {
  struct OtherArg : SceneArg {};
  // This root asks for a Note, so the mismatch is found while the scene starts, not when the
  // transition is requested.
  engine::Scenes::Register("shop", [] { engine::Build<NoteRoot>(); });
  const auto dialogs = support::FakeErrorDialogs::Use();
  const support::ExpectedError error("The scene shop was given a OtherArg, but it takes a Note.");
  journey.Go([] { Transition::Next("shop", std::make_shared<OtherArg>()); });
  journey.Arrive("title");
  EXPECT_EQ(dialogs->shown.size(), 1u);
}

// The download for new players is above its sequence in the history; cancelling it leads to the title.
TEST_F(RouterTest, TitleHasNoPreviousScene) {
  journey.Go([] { Transition::Jump("shop"); });
  journey.Go([] { Transition::Jump("loading"); });
  // Next alone would replace loading and leave shop below it; for the title the whole history is
  // dropped.
  journey.Go([] { Transition::Next("title"); });
  EXPECT_EQ(journey.Way(), "title");
  Transition::Back();
  journey.loop.Step();
  EXPECT_EQ(quitDialogs, 1);
}

TEST_F(RouterTest, FailedTutorialLeadsToTheTitle) {
  struct FailingRoot : RootBehaviour {
    engine::Task<> StartAsync(Scene&) override {
      // The co_return below is never reached, but it makes the function a coroutine, so the
      // exception travels through the task to whoever awaits it.
      throw engine::InvalidOperation("No such lesson.");
      co_return;
    }
  };
  engine::Scenes::Register("loading", [] { engine::Build<FailingRoot>(); });
  const auto dialogs = support::FakeErrorDialogs::Use();
  const support::ExpectedError error("No such lesson.");
  const auto arg = std::make_shared<TutorialSequenceArg>(6);
  // Counted from 0, step 6 leads to tutorial_blacksmith_enhance, tutorial_field03 and then
  // loading, so index 2 starts at the scene that fails.
  arg->index = 2;  // the download
  journey.Go([&] { Transition::Next("tutorial_sequence", arg); });
  journey.Arrive("title");
  // The sequence has to leave the history too, or going back would lead to the failing scene
  // again.
  EXPECT_EQ(journey.Way(), "title");
}

TEST_F(RouterTest, LeavingATutorialByAnotherWayBeginsItsStepAgain) {
  journey.Go([] { Transition::Next("tutorial_sequence", std::make_shared<TutorialSequenceArg>(2)); });
  // Neither a way back nor a jump elsewhere gets out of the tutorial: the sequence stays below and
  // opens the same scene again.
  const std::function<void()> otherWays[] = {[] { Transition::Back(); }, [] { Transition::Jump("character_portal"); }};
  for (const auto& leave : otherWays) {
    journey.Go(leave);
    EXPECT_EQ(journey.Way(), "tutorial_sequence tutorial_dungeon_story02");
  }
  // Going on to the battle is the tutorial's own way, so the sequence moves to its next scene,
  // tutorial_battle_top.
  journey.Go([] { Transition::Next("battle"); });
  EXPECT_EQ(journey.Way(), "tutorial_sequence tutorial_battle_top");
}

TEST_F(RouterTest, SoftResetDuringATransition) {
  journey.Go([] { Transition::Next("homebranch"); });
  // Differs from the 60 that a transition sets, so the check at the end shows that the player's
  // setting came back.
  app::GraphicsSettings::ChangeFrameRate(30);
  assets::AsyncLoadingManager::Instance().Request({.dataPath = "999"});  // an unknown bundle, which never loads
  Transition::Jump("shop");
  // No step of the loop lies between the jump and the reset, so the transition is still under way.
  // The reset has to end it, release the mask and not wait for the pending bundle.
  SoftReset::Exec();
  journey.Arrive("title");
  EXPECT_EQ(journey.Way(), "title");
  EXPECT_EQ(engine::AppServices().screen.targetFrameRate, 30);
  EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
}

}  // namespace
}  // namespace scene
