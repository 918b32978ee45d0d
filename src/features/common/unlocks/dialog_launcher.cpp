/*
 * Runs two kinds of tutorial dialogs. The unlock launcher announces a new content and then jumps
 * to it; the carousel launcher shows the tutorial's pages and waits until they are closed. Both
 * keep the player's progress as a stored step per tutorial and compare before they write, so that
 * a repeated showing doesn't set the step back. The overloads by id look up the master row first
 * and then share the path of the others.
 */
#include "features/common/unlocks/dialog_launcher.h"

#include "app/stored_data/player_queries.h"
#include "features/common/unlocks/content_transition.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/presentation.h"
#include "net/api/app_api.h"
#include "pmaster/condition.pb.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/args/character_args.h"
#include "scene/args/dungeon_args.h"
#include "scene/links/transition_link_parser.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/carousel/carousel_dialog_view.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace common {
namespace {

using TutorialId = proto::FunctionalTutorialID;

constexpr uint32_t kDungeonTutorialType = 1;

// An id without a master row throws. The overloads by id are no coroutines, so their callers get
// this at the call and not at the await.
const pmaster::FunctionalTutorial& GetTutorial(TutorialId::Enum id) {
  const auto tutorial = master::TutorialMaster::FindByPk(id);
  if (!tutorial) throw engine::ArgumentNull("tutorial");
  return *tutorial;
}

uint32_t StoredStep(const pmaster::FunctionalTutorial& tutorial) {
  return app::GetFunctionalTutorialStep(app::StoredContext::Instance(), TutorialId::Enum(tutorial.id()));
}

using CarouselDialog = ui::ClosableDialog<ui::CarouselDialogView>;

CarouselDialog::Builder CarouselOf(const pmaster::FunctionalTutorial& tutorial) {
  std::vector<assets::AssetPath> pages;
  // A page is addressed by its number alone: resource 12 becomes the path "12".
  for (const uint32_t id : master::GetResourceIds(tutorial)) pages.emplace_back(std::to_string(id));
  if (pages.empty()) throw engine::InvalidOperation("Tutorial resources length is zero.");
  return CarouselDialog::Builder(ui::ResidentView<ui::CarouselDialogView>(),
                                 [pages](ui::CarouselDialogView& view) { return view.Setup(pages); });
}

// Holds the dialog by shared pointer, so it lives until the player closes it. The tutorial is only
// a reference, so its row must outlive the wait.
engine::Task<> WaitForDone(std::shared_ptr<CarouselDialog> dialog, const pmaster::FunctionalTutorial& tutorial,
                           uint32_t newStep) {
  co_await ui::AnswerOf(dialog);
  // Read after closing, so progress made in the meantime counts. With step 2 stored, a new step of
  // 2 or 1 sends nothing.
  if (StoredStep(tutorial) < newStep) co_await net::FunctionalTutorialApi::Set(tutorial.id(), newStep);
}

}  // namespace

engine::Task<> UnlockDialogLauncher::Launch(TutorialId::Enum id) { return Launch(GetTutorial(id)); }

engine::Task<> UnlockDialogLauncher::Launch(const pmaster::FunctionalTutorial& tutorial) {
  // Looked up before anything else: a tutorial without a destination throws here, before its step
  // is stored or a dialog appears.
  const auto destination = FindDestination(tutorial);
  if (!destination) throw engine::InvalidOperation(engine::Format("Invalid tutorial id = {0}.", tutorial.id()));
  // Only the first step is raised to unlocked; a tutorial that is further along keeps its step.
  // The request runs in the background, so the announcement doesn't wait for the server.
  if (StoredStep(tutorial) == kTutorialInit)
    net::FunctionalTutorialApi::Set(tutorial.id(), kTutorialUnlocked).InBackground().Forget();
  co_await ShowUnlockContentDialog(master::MasterUtil::GetText(tutorial.text_name()), *destination);
}

// Both parameters are taken by value, since they are needed across the wait. The jump goes
// straight to the scene transition, without ContentTransition's lock check.
engine::Task<> UnlockDialogLauncher::ShowUnlockContentDialog(std::string contentName,
                                                             scene::TransitionArg destination) {
  co_await ui::Inform(app::Term("Field/ReleaseConfirmMessage", contentName), app::Term("DoConfirm"));
  scene::Transition::Jump(destination.nextScene, destination.nextArg);
}

// Dungeon tutorials are told by their type and carry the content in `value1`; the others are told
// by their id. No result means that this client has no place to go, which Launch turns into an
// error.
std::optional<scene::TransitionArg> UnlockDialogLauncher::FindDestination(const pmaster::FunctionalTutorial& tutorial) {
  using scene::State;
  using scene::TransitionArg;
  if (tutorial.type() == kDungeonTutorialType) {
    // A kind of dungeon that this client doesn't know is announced after the update.
    const auto contents = master::Find<pmaster::Contents>(tutorial.value1());
    // Only a row with an unknown kind stops here. Without a row the dungeon menu is still chosen,
    // with the id passed on.
    if (contents && !proto::ContentsType::Enum_IsValid(static_cast<int>(contents->type()))) return std::nullopt;
    const auto arg = std::make_shared<scene::DungeonTopHistoryBackArg>();
    arg->viewContentId = tutorial.value1();
    arg->isTutorial = true;
    return TransitionArg{State::Jump, "dungeon_top", arg};
  }
  switch (tutorial.id()) {
    case TutorialId::Roriz:
      return TransitionArg{State::Jump, "field_normal"};
    case TutorialId::Guild:
      return TransitionArg{State::Jump, scene::GuildSceneName()};
    case TutorialId::Anima:
      return TransitionArg{State::Jump, "anima"};
    case TutorialId::Elixir:
      return TransitionArg{State::Jump, "character_elixir"};
    case TutorialId::Mercenary:
      return TransitionArg{State::Jump, "dispatch_corps"};
    // These four open the same portal, so the argument carries the id that tells it which one was
    // unlocked.
    case TutorialId::Job:
    case TutorialId::BlacksmithSynthetic:
    case TutorialId::Rune:
    case TutorialId::EquipmentAwakening: {
      const auto arg = std::make_shared<scene::CharacterPortalArg>();
      arg->functionalTutorialId = TutorialId::Enum(tutorial.id());
      return TransitionArg{State::Jump, "character_portal", arg};
    }
  }
  return std::nullopt;
}

engine::Task<> CarouselDialogLauncher::Launch(TutorialId::Enum id) { return Launch(GetTutorial(id)); }

// The caller chooses the step that closing the dialog stores, while LaunchWithParent always stores
// the final one.
engine::Task<> CarouselDialogLauncher::LaunchWithStep(const pmaster::FunctionalTutorial& tutorial, uint32_t newStep) {
  return WaitForDone(CarouselOf(tutorial).BuildOnWindow(), tutorial, newStep);
}

engine::Task<> CarouselDialogLauncher::LaunchWithParent(const pmaster::FunctionalTutorial& tutorial,
                                                        engine::SceneObject& parent) {
  // Created without a window, because it is shown inside the given parent, such as the tutorial
  // screen's own object.
  const auto dialog = CarouselOf(tutorial).Create();
  dialog->Show(parent);
  return WaitForDone(dialog, tutorial, kTutorialDone);
}

}  // namespace common
