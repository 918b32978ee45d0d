/*
 * Runs the client as a whole and moves it from scene to scene, without a server or a logged-in
 * player. Each test creates a SceneClient, starts the game and waits for "title". What is
 * registered after the start takes the place of the client's own scenes. Transition then changes
 * the scene, mostly inside Go, which lets the change finish, and Way returns the history as names
 * with blanks between them, such as "field_normal shop". The tests share the client's singletons,
 * such as Window and Surroundings, and reach into them through Instance().
 */
#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"
#include "engine/text/localization.h"
#include "engine/ui/input.h"
#include "game/game.h"
#include "scene/args/battle_args.h"
#include "scene/args/start_args.h"
#include "scene/navigation/root_behaviour.h"
#include "scene/navigation/router.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"
#include "scene/tutorials/tutorial_scene.h"
#include "scene/window/elements.h"
#include "scene/window/tap_effect.h"
#include "support/expected_error.h"
#include "support/master.h"
#include "support/scene_client.h"

namespace {

using scene::Transition;

// The names keep the order of the roots, so comparing two lists also notices an object that is
// there twice or has moved.
std::vector<std::string> RootObjects() {
  std::vector<std::string> names;
  for (const auto& root : engine::SceneWorld::Current().roots) names.push_back(root->Name());
  return names;
}

// Tells through the caller's flag whether somebody still owns the dialog: the constructor sets it
// and the destructor clears it. The flag must outlive the dialog.
struct OpenDialog : scene::IDialog {
  explicit OpenDialog(bool& isAlive) : isAlive(isAlive) { isAlive = true; }
  ~OpenDialog() override { isAlive = false; }
  void Show(engine::SceneObject& parent) override { engine::SceneObject::Make("dialog", &parent); }
  void ChangeParent(engine::SceneObject&) override {}
  void Dispose() override {}
  rx::Observable<rx::Unit> ObserveDisposed() override { return {}; }
  bool& isAlive;
};

// Exists only after the first call of Instance(), which lets a test see whether a reset removes
// singletons.
struct Session : app::Singleton<Session> {};

// Starts the client with a blank screen in place of the hub, which needs a logged-in player.
void StartWithoutHub() {
  game::Start();
  // This must follow the start, which registers the client's own scenes, or the real hub would
  // win.
  engine::Scenes::Register("field_normal", [] { engine::Build<scene::BlankRootBehaviour>(); });
}

// Fills the client with a history, an open dialog and a singleton, resets it, and compares it with
// its state at the first title.
TEST(Client, SoftResetLeavesNothingBehind) {
  support::SceneClient journey;
  StartWithoutHub();
  journey.Arrive("title");
  const auto atFirst = RootObjects();
  journey.Go([] { Transition::Next("homebranch"); });
  int quitDialogs = 0;
  // Counts the requests and returns an empty Disposable in place of a real dialog.
  scene::Surroundings::Instance().openQuitDialog = [&] { return ++quitDialogs, rx::Disposable(); };
  // At home there is no scene to go back to, so the client asks whether to quit.
  Transition::Back();
  EXPECT_EQ(quitDialogs, 1);

  bool isOpen = false;
  // The test keeps no pointer of its own. Once the window lets go of the dialog, its destructor
  // clears isOpen.
  scene::Window::Instance().RequestDialog(std::make_shared<OpenDialog>(isOpen));
  Session::Instance();
  EXPECT_TRUE(isOpen);
  scene::SoftReset::Exec();
  journey.Arrive("title");
  // The history has to be gone, too: a leftover home scene would show up in front of the title.
  EXPECT_EQ(journey.Way(), "title");
  EXPECT_FALSE(isOpen);
  EXPECT_FALSE(Session::Exists());
  EXPECT_EQ(RootObjects(), atFirst);
  // Leaves the title a second time, as a reset client must still be able to move on.
  journey.Go([] { Transition::Next("homebranch"); });
}

// An error that is only logged, and not thrown, must still reach the crash service.
TEST(Client, ReportsLoggedErrors) {
  support::SceneClient journey;
  StartWithoutHub();
  journey.Arrive("title");
  const support::ExpectedError error("broken");
  engine::LogError("broken");
  EXPECT_THAT(journey.services.crashes->errors, testing::Contains("broken"));
}

// A link that arrives at the title has to wait, and is followed without another request as soon as
// the home field is reached.
TEST(Client, FollowsALinkOnceThePlayerIsHome) {
  support::SceneClient journey;
  StartWithoutHub();
  journey.Arrive("title");
  engine::Scenes::Register("shop", [] { engine::Build<scene::BlankRootBehaviour>(); });
  journey.services.links->received.OnNext("http://transition/shop");
  // Gives the client the chance to follow the link too early, which the next line would notice.
  journey.loop.Step();
  EXPECT_EQ(journey.Way(), "title");
  journey.Go([] { Transition::Next("homebranch"); });
  journey.Arrive("shop");
  // The shop lies on top of the home field, so the way back leads there.
  EXPECT_EQ(journey.Way(), "field_normal shop");
}

TEST(Client, ShowsTapEffectsAfterASoftReset) {
  support::SceneClient journey;
  // Looks up the window at each call, because one found before the reset might no longer be in use
  // afterwards.
  const auto isPlaying = [] {
    const auto effects = scene::Window::Instance().Object().GetAllInChildren<scene::TapEffectView>();
    return std::ranges::any_of(effects, &scene::TapEffectView::IsPlaying);
  };
  game::Start();
  // The second round runs after the reset at the end of the first, without another call of
  // game::Start.
  for (int start = 0; start < 2; ++start) {
    journey.Arrive("title");
    EXPECT_FALSE(isPlaying());
    engine::Input::Current().PointerDown(0, {400, 300});
    // The touch is only noted at first, and the effect starts when the loop takes its next step.
    journey.loop.Step();
    EXPECT_TRUE(isPlaying());
    // Without the release, the touch in the second round would not be a new one.
    engine::Input::Current().PointerUp(0, {400, 300});
    scene::SoftReset::Exec();
  }
}

// Returns a task that never ends: nobody else holds its result, so nobody can set it. Whoever
// awaits it simply stays in the present scene.
template <class T>
engine::Task<T> Endless() {
  return engine::Task<T>(std::make_shared<engine::TaskResult<T>>());
}

// Replaces screens, battles and scenarios, which need a server and a player.
void UseStandIns() {
  // Scenes are registered by the name they are loaded under, which can differ from the name of
  // their row.
  for (const auto& row : scene::Data::All())
    engine::Scenes::Register(std::string(row.LoadName()), [] { engine::Build<scene::BlankRootBehaviour>(); });
  auto& surroundings = scene::Surroundings::Instance();
  surroundings.enterBattle = [](auto&, auto) { return Endless<std::shared_ptr<scene::BattleSceneArgs>>(); };
  surroundings.loadScenario = [](auto) { return Endless<std::shared_ptr<scene::AdventureArg>>(); };
  // Takes the default from a fresh object, so that tutorials don't depend on what the start of the
  // game has put here.
  surroundings.buildTutorial = scene::Surroundings().buildTutorial;
}

// Returns an argument for the scenes that need one.
scene::SceneArgPtr ArgOf(std::string_view name) {
  // The resumed battle and the raid only wrap this argument. An empty player and an empty reply
  // are enough, because no battle is really entered.
  const auto battle = std::make_shared<scene::BattleSceneArgs>(
      scene::BattlePlayer{}, std::make_shared<realtime::messages::BattleEnterResponse>());
  if (name == "battle_resume_branch") {
    const auto arg = std::make_shared<scene::BattleResumeSceneArgs>();
    arg->battleSceneArg = battle;
    return arg;
  }
  if (name == "battle_raid_branch") {
    const auto arg = std::make_shared<scene::BattleRaidSceneArgs>();
    arg->battleSceneArg = battle;
    return arg;
  }
  if (name == "intro_sequence") return std::make_shared<scene::IntroSequenceArg>();
  if (name == "tutorial_sequence") return std::make_shared<scene::TutorialSequenceArg>(1);
  // The stage must exist in the master data of the test that uses this argument.
  if (name.ends_with("_loading")) return std::make_shared<scene::StageArg>(5161001);
  return nullptr;
}

// Returns to the previous scene, or continues where a tutorial teaches another way.
void Leave(const std::string& name) {
  static const std::map<std::string, std::string> taught = {{"tutorial_dungeon_story01", "adventure"},
                                                            {"tutorial_dungeon_story02", "battle"},
                                                            {"tutorial_gacha_top01", "gacha_result"}};
  const auto way = taught.find(name);
  // From "tutorial_gacha_top01" the way leads on to "gacha_result". A scene that isn't in the map
  // goes back.
  way == taught.end() ? Transition::Back() : Transition::Next(way->second);
}

// Enters each scene from the home field, checks whether it stays or hands over to another, and
// leaves until only the home field is left in the history.
TEST(Client, ReachesEverySceneAndComesBack) {
  const engine::LogCapture log;  // there is no server and nobody is logged in
  support::SceneClient journey;
  const support::MasterInTest master(R"(
    stage { id: 5161001 type: 1 } stage { id: 5161002 type: 2 } stage { id: 5161003 type: 2 }
    movie { id: 1 view_type: 3 } tips { id: 1 })");
  game::Start();
  journey.Arrive("title");
  // Comes after the start, whose own scenes it replaces, and after the title, which is thus still
  // the real one.
  UseStandIns();
  for (const auto& row : scene::Data::All()) {
    const bool leadsIn = row.done.nextScene == "title" || row.done.nextScene == "shortcut" || row.name == "shortcut" ||
                         row.name == "title";
    if (leadsIn) continue;  // these scenes are only shown before the game begins
    SCOPED_TRACE(row.name);
    journey.Go([] { Transition::Next("homebranch"); });
    journey.Go([&] { Transition::Jump(std::string(row.name), ArgOf(row.name)); });
    // Such scenes only choose where to go next. "battle_raid_branch" must therefore not be the
    // active scene after the jump, while a scene with another ending must be.
    const bool decides = row.name.ends_with("branch") || row.name.ends_with("sequence");
    EXPECT_EQ(engine::Scenes::Active() == row.LoadName(), !decides);
    // Some scenes begin a sequence of others, which ends at the home field, too.
    for (int steps = 0; journey.Way() != "field_normal" && steps < 40; ++steps)
      journey.Go([] { Leave(scene::Router::Instance().Histories().back()->name); });
    EXPECT_EQ(journey.Way(), "field_normal");
  }
}

// Loads every tutorial, and checks that each of its terms has a text.
TEST(Client, TutorialsHaveTexts) {
  support::SceneClient journey;
  game::Start();
  journey.Arrive("title");
  UseStandIns();
  std::vector<std::string> terms;
  // Must come after UseStandIns, which sets the same function. It only collects the terms of a
  // script and returns no tutorial, so nothing is played.
  scene::Surroundings::Instance().buildTutorial = [&](const auto& script, auto&, auto&) {
    for (const auto& step : script->steps()) {
      const auto& said = step.navigator();
      if (said.lines() == 0) terms.push_back(said.term());
      // A text of several lines has one term for each, counted from 1: "a" with two lines gives
      // "a_1" and "a_2". With 0 lines the term is used as it is.
      for (uint32_t line = 1; line <= said.lines(); ++line) terms.push_back(said.term() + '_' + std::to_string(line));
      terms.push_back(step.alert());
    }
    return std::shared_ptr<scene::ITutorial>();
  };
  for (const auto name : scene::TutorialScene::Names()) journey.Go([&] { Transition::Jump(std::string(name)); });
  const auto texts = engine::ReadTexts("data/texts/en");
  // Without this, the loop below would also pass if no script had been loaded.
  EXPECT_GT(terms.size(), 30u);
  for (const auto& term : terms) EXPECT_TRUE(term.empty() || texts.contains(term)) << term;
}

}  // namespace
