/*
 * Runs the tutorial scenes from one table, whose row gives a scene its argument, its script and
 * the way its transitions are rewritten. Preparation sets the argument, lets the base class build
 * the tutorial from MakeScript(), and starts a watch in scenes that don't pass requests through
 * unchanged. ObserveTransition() then filters what the screen asks for. The watch and the filter
 * both reset the TutorialSequenceArg one entry below in the history, an object shared with that
 * scene, to make a step begin again.
 */
#include "scene/tutorials/tutorial_scene.h"

#include <google/protobuf/text_format.h>

#include <algorithm>

#include "app/busy/shared_interactable_mask.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/io/resources.h"
#include "engine/task/waits.h"
#include "master/queries/presentation.h"
#include "net/api/player_api.h"
#include "puser/player.pb.h"
#include "scene/args/character_args.h"
#include "scene/args/dungeon_args.h"
#include "scene/args/economy_args.h"
#include "scene/args/start_args.h"
#include "scene/navigation/router.h"
#include "scene/navigation/scene_table.h"
#include "scene/window/window.h"

namespace scene {

using master::TutorialStage;

struct TutorialScene::Row {
  std::string_view name;
  // How the player's transitions are replaced: not at all, by returning, or by another scene with the same argument.
  enum { Same, Back, Next } leads;
  // Used only with Next. It is a logical name from the scene table, which may differ from the name
  // that the screen requests.
  std::string_view next = {};
  // Makes the argument if the scene was opened without one.
  SceneArgPtr (*opensWith)() = nullptr;
  // The stage that the story screen selects later. A player who returns to such a scene has completed the tutorial.
  int selectsStage = 0;
  bool playsAtOnce = false;  // before the screen starts
};

namespace {

using Row = TutorialScene::Row;

// The stage is a template parameter because a row holds a plain function pointer, which can't
// carry a value.
template <int stage>
SceneArgPtr Story() {
  return std::make_shared<DungeonStorySceneParameter>(TutorialStage::At(stage));
}

SceneArgPtr Gacha() { return GachaTopArg::Tutorial(); }

SceneArgPtr OpenCommand() {
  const auto arg = std::make_shared<CharacterTopParameter>();
  arg->openCommand = true;
  return arg;
}

// For example, "tutorial_dungeon_story02" opens with Story<1> unless it already has an argument,
// and a request for the engine scene of "tutorial_battle_top" leads to that tutorial scene.
constexpr Row kRows[] = {
    {"tutorial_field01", Row::Back},
    {"tutorial_field02", Row::Back},
    {"tutorial_field03", Row::Same, "", nullptr, 2},
    {"tutorial_field04", Row::Back},
    {"tutorial_field05", Row::Back},
    {"tutorial_field06", Row::Same, "", nullptr, 13},
    {"tutorial_dungeon_top", Row::Back},
    {"tutorial_dungeon_story01", Row::Next, "adventure", Story<0>},
    {"tutorial_dungeon_story02", Row::Next, "tutorial_battle_top", Story<1>},
    {"tutorial_dungeon_story03", Row::Back, "", Story<2>},
    {"tutorial_dungeon_story04", Row::Back, "", Story<11>},
    {"tutorial_dungeon_story05", Row::Next, "tutorial_battle_top", Story<11>},
    {"tutorial_dungeon_story_failure", Row::Next, "tutorial_battle_top"},
    {"tutorial_battle_result", Row::Same},
    {"tutorial_character_deck", Row::Back},
    {"tutorial_character_portal", Row::Back},
    {"tutorial_character_job", Row::Back},
    {"tutorial_character_top_recommend", Row::Back},
    {"tutorial_character_top_job_skill", Row::Back, "", OpenCommand},
    {"tutorial_blacksmith_level_up", Row::Back},
    {"tutorial_blacksmith_enhance", Row::Back},
    {"tutorial_gacha_top01", Row::Next, "tutorial_gacha_result", Gacha},
    {"tutorial_gacha_top02", Row::Back, "", Gacha},
    {"tutorial_gacha_result", Row::Same, "", nullptr, 0, true},
    {"tutorial_present_box", Row::Back, "", nullptr, 0, true},
    {"tutorial_roriz_other", Row::Back},
};

// Returns the position of the tutorials that opened the current scene, or null if others did.
std::shared_ptr<TutorialSequenceArg> SequenceBelow() {
  // The last entry is the current scene, so with three entries this reads index 1. A single entry
  // is read itself. An argument of another type gives null.
  const auto& way = Router::Instance().Histories();
  return std::dynamic_pointer_cast<TutorialSequenceArg>(way.at(way.size() < 2 ? 0 : way.size() - 2)->arg);
}

}  // namespace

std::vector<std::string_view> TutorialScene::Names() {
  std::vector<std::string_view> names;
  for (const Row& row : kRows) names.push_back(row.name);
  return names;
}

// The name must be one of Names(), as the search result is used directly. The reference stays
// valid because the table is static.
TutorialScene::TutorialScene(Visit visit)
    : TutorialHostScene(std::move(visit)), row(*std::ranges::find(kRows, Name(), &Row::name)) {}

engine::Task<> TutorialScene::PrepareAsync(RootBehaviour& root) {
  if (row.opensWith && !GetArg()) SetArg(row.opensWith());
  // Builds the tutorial within the call, so Play() can follow without awaiting the task. The
  // argument is set before, so that it is there when the tutorial is built.
  const auto prepared = TutorialHostScene::PrepareAsync(root);
  if (row.playsAtOnce) Play();
  if (row.leads != Row::Same) Run(BeginAgainIfLeftAlone());
  return prepared;
}

engine::Task<> TutorialScene::BeginAgainIfLeftAlone() {
  constexpr int kMostAttempts = 3;
  co_await UntilLeftAlone();
  const auto sequence = SequenceBelow();
  // Once attempts has reached 3, the player stays in the scene instead of being sent back again.
  if (!sequence || sequence->attempts == kMostAttempts) co_return;
  // Must complete before tutorial_step() is read below, as the stored step may be older than the
  // server's.
  co_await net::PlayerApi::LoadAsync();
  ++sequence->attempts;
  sequence->step = app::StoredContext::Instance().Get<puser::Player>()->tutorial_step();
  sequence->index = 0;
  // Set before Back(), because the router acts within that call and ObserveTransition() reads the
  // flag.
  beginsAgain = true;
  Transition::Back();
}

// Waits until no tutorial, dialog or request is running.
engine::Task<> TutorialScene::UntilLeftAlone() const {
  constexpr double kSeconds = 3;
  bool isAsked = false;
  // Declared after isAsked, so the subscription ends before the variable it refers to.
  const rx::Guard watch(
      Window::Instance().ObserveDialogActiveChanged().Subscribe([&isAsked](bool isOpen) { isAsked = isOpen; }));
  for (double alone = 0; alone < kSeconds;) {
    co_await engine::NextFrame();
    const bool isBusy = app::SharedInteractableMask::Instance().Mask() != app::InteractableMask::None;
    // Adds up frame times, and one busy frame starts the count again: after 2.9 quiet seconds a
    // dialog sets it to 0, and three full seconds must follow.
    alone = IsTeaching() || isAsked || isBusy ? 0 : alone + engine::FrameLoop::Current().Time().delta;
  }
}

TutorialScene::Script TutorialScene::MakeScript() {
  if (row.selectsStage) {
    // A history argument marks a return to this scene. Null then means that no tutorial is built.
    if (GetHistoryArg()) return nullptr;
    // For "tutorial_field03" this stores TutorialStage::At(2).
    app::SaveData::Instance().SetData(app::SaveDataKey::StorySelectStageId, TutorialStage::At(row.selectsStage));
  }
  const auto text = engine::LoadResource("Tutorials/" + std::string(row.name));
  const auto script = std::make_shared<client::Tutorial>();
  if (!text || !google::protobuf::TextFormat::ParseFromString(std::string(text->content), script.get()))
    throw engine::FormatError("There is no readable script for " + std::string(row.name) + ".");
  return script;
}

rx::Observable<TransitionArg> TutorialScene::ObserveTransition() {
  return Scene::ObserveTransition().Select([this](const TransitionArg& asked) -> TransitionArg {
    if (row.leads == Row::Same) return asked;
    // An empty TransitionArg is State::Back without a scene or argument.
    if (row.leads == Row::Back || beginsAgain) return {};
    // A story that the player hasn't read opens first, and returns here.
    if (asked.nextScene == "adventure" && row.next != "adventure") return asked;
    // The screen asks for the normal scene, so its request is compared with the engine scene of
    // the next row. State::Next replaces this scene even if the screen asked for a jump, which
    // keeps the sequence directly below the new scene.
    if (asked.nextScene == Data::Get(row.next).LoadName()) return {State::Next, std::string(row.next), asked.nextArg};
    // After a failed tutorial the player may press another button. The next scene can't open, so the step begins again.
    if (const auto sequence = SequenceBelow()) sequence->index = 0;
    return {};
  });
}

}  // namespace scene
