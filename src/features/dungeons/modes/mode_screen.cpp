/*
 * Runs a mode's screen from the scene's argument to the start of a battle. StartAsync settles the
 * argument, loads the dungeon from it, connects the stage view and then opens the areas; a
 * selected area fills the detail view, whose stages go through SelectStage to the battle entry.
 * The selected area, stage and scroll position are written into arg, from which a later visit can
 * restore them. The entry is held weakly, so it is locked and tested at each use.
 */
#include "features/dungeons/modes/mode_screen.h"

#include "audio/bgm_helper.h"
#include "engine/rx/time.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/dungeons/stages/rules/dungeon_prefs.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_purchases.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "scene/navigation/scene.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

namespace {

std::shared_ptr<scene::DungeonSceneParameter> GivenArg(const scene::Scene& scene) {
  // The cast gives null for an argument of another type as well as for none, and both fall back to
  // the history.
  const auto arg = std::dynamic_pointer_cast<scene::DungeonSceneParameter>(scene.GetArg());
  return arg ? arg : std::dynamic_pointer_cast<scene::DungeonSceneParameter>(scene.GetHistoryArg());
}

}  // namespace

std::shared_ptr<scene::DungeonSceneParameter> DungeonArgOf(scene::Scene& scene, DungeonType type) {
  auto arg = GivenArg(scene);
  if (!arg) {
    const auto open = master::ContentsMaster::FindInPeriodByType(uint32_t(type));
    if (!open) {
      throw engine::ArgumentError(
          engine::Format("contents master is null. dungeon type: {0}", FindDungeonType(type)->name), "type");
    }
    arg = std::make_shared<scene::DungeonSceneParameter>(open->id());
  }
  // Set even when it came from the history, because the screen goes on writing its selection into
  // this object.
  scene.SetArg(arg);
  return arg;
}

DungeonType TypeOfVisit(const scene::Scene& scene, std::initializer_list<DungeonType> types) {
  if (const auto arg = GivenArg(scene)) return TypeOf(*master::Find<pmaster::Contents>(arg->contentsId));
  const auto isOpen = [](DungeonType type) {
    return master::ContentsMaster::FindInPeriodByType(uint32_t(type)) != nullptr;
  };
  const auto* const open = std::ranges::find_if(types, isOpen);
  // The list must not be empty, as its first type is the answer when none is open. DungeonArgOf
  // then throws if that type is still closed.
  return open == types.end() ? *types.begin() : *open;
}

engine::Task<> LeaveClosed(engine::Weak<scene::Scene> scene) {
  co_await ui::Inform(app::Term("Dungeon/NoOpenArea"));
  // The scene can be gone by the time the dialog is closed, so the weak reference is tested after
  // the wait.
  if (scene) scene->Done();
}

engine::Task<bool> NeedsParty(StagePtr) {
  if (DungeonParty::IsInRoom()) co_return true;
  co_await ui::Inform(app::Term("Dungeon/PartyNecessary"));
  co_return false;
}

ModeScreen::ModeScreen(const Mode& mode) : mode(mode) {}

engine::Task<> ModeScreen::StartAsync(scene::Scene& scene) {
  arg = DungeonArgOf(scene, mode.type);
  dungeon = FindDungeon(mode.type, arg->contentsId);
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = dungeon.content->Name(), .help = mode.tutorial});
  if (mode.hasMusic) audio::BgmHelper::PlayById(dungeon.content->Master().bgm_id());
  if (boostMark) {
    subscriptions << dungeon.content->Boost().IsBoostObservable().Subscribe(
        [this](bool isBoosted) { boostMark->SetActive(isBoosted); });
  }
  // Has to come before OpenAreas: a stage selected while the areas open reaches SelectStage only
  // through the subscription made here, and SelectStage needs the entry.
  BindStages(scene);
  // A list may be shown empty, but without one OpenAreas takes the first area, so a dungeon with
  // no areas hides the page and leaves the scene.
  if (areaListView || !dungeon.areas.empty()) {
    OpenAreas();
  } else {
    areaPage->SetActive(false);
    scene.Run(LeaveClosed(scene));
  }
  if (const auto battles = entry.lock(); battles && mode.repeats != Repeats::None) battles->ContinueRun();
  if (mode.launchesTutorial && mode.tutorial != proto::FunctionalTutorialID::Init)
    scene.Run(scene::TutorialContext::LaunchIfNotDone(mode.tutorial));
  co_return;
}

void ModeScreen::BindStages(scene::Scene& scene) {
  entry = DungeonBattleEntry::For(scene, mode.entry);
  areaDetailView->SetHasRepeats(mode.repeats == Repeats::ByButton || mode.repeats == Repeats::SetUpFirst);
  // The entry is locked at each reading, and a run counts as not set up once the entry is gone.
  const auto isRunSetUp = [this]() -> std::optional<bool> {
    const auto battles = entry.lock();
    return battles && battles->IsRunSetUp();
  };
  subscriptions << rx::EveryValueChanged<bool>(isRunSetUp).Subscribe([this](bool isSetUp) {
    areaDetailView->StartButton().SetBeginsRun(isSetUp);
  });
  subscriptions << areaDetailView->AreaView().ObserveStage().Subscribe(
      [this](const StagePtr& stage) { SelectStage(stage); });
  RunOn(areaDetailView->OnClickStartObservable(), [this] { return Start(); });
  subscriptions << areaDetailView->OnClickRepeatObservable().Subscribe([this](auto) {
    if (const auto battles = entry.lock())
      mode.repeats == Repeats::SetUpFirst ? battles->SetUpRun() : battles->OpenRepeatSettings();
  });
  RunOn(areaDetailView->OnSkipedObservable(), &DungeonSkip::ShowResult);
}

// Records the stage in arg and in the preferences, then tells the battle entry, and last the
// optional views and the mode's own ShowStage. The area id is taken from the stage's row, so the
// two ids in arg agree.
void ModeScreen::SelectStage(const StagePtr& stage) {
  const auto battles = entry.lock();
  if (!battles) return;  // the player is leaving
  arg->viewAreaId = stage->StageMaster().area_id();
  arg->viewStageId = stage->Id();
  DungeonSelectedStagePrefsUtil::SetSelectedStageId(arg->viewAreaId, arg->viewStageId);
  battles->SelectStage(stage);
  if (battleStartCost) {
    battleStartCost->SetBattleStartCost(
        DungeonBattleStartCost::Find(dungeon.content->Master().contents_resource_id(), stage->Id()));
  }
  if (autoMatchingButtonView) autoMatchingButtonView->SetAutoMatching({stage->BattleStartCheck(), stage->Id()});
  ShowStage(stage);
}

// ---- Areas

void ModeScreen::OpenAreas() {
  if (!areaListView) return SelectArea(dungeon.areas.front());
  areaPage->SetActive(false);
  subscriptions << areaListView->SelectDungeonArea().Subscribe([this](const AreaPtr& area) {
    // Read before the list is hidden, and given back as targetScrollPosition when the screen is
    // built again.
    arg->scrollPosition = areaListView->GetScrollPosition();
    header->BackButton().AddInteruptAction([this] { ShowList(); });
    areaListView->Object().SetActive(false);
    areaPage->SetActive(true);
    // The list keeps the areas it was given while ReloadDungeon replaces the dungeon, so the same
    // id may now belong to a newer object.
    const auto newer = FindArea(dungeon.areas, area->Id());  // none if it has closed since the list was shown
    SelectArea(newer ? newer : area);
  });
  DungeonAreaList list(mode.order ? OpenAreasFirst(dungeon.areas, *mode.order) : dungeon.areas);
  list.description = dungeon.content->DetailDescription();
  list.targetAreaId = arg->viewAreaId;
  list.targetScrollPosition = arg->scrollPosition;
  areaListView->SetDungeonAreaList(list);
}

void ModeScreen::OpenTabs(ui::TabButtonGroup& tabs) {
  std::vector<ui::TabNodePtr> nodes;
  size_t shown = 0;
  for (const auto& area : dungeon.areas) {
    // Taken before the push, the size is the index that this area's tab will get: 2 for the third
    // area. If no area matches, shown stays 0 and the first tab opens.
    if (area->Id() == arg->viewAreaId) shown = nodes.size();
    nodes.push_back(std::make_shared<ui::TabButtonGroupNode>(area->Name()));
    subscriptions << nodes.back()->onSelect.Subscribe([this, area](auto) { SelectArea(area); });
  }
  tabs.Setup(nodes);
  // The subscriptions are in place by now, so this first selection can reach SelectArea just as a
  // later tap does.
  tabs.SelectNode(engine::At(nodes, shown));
}

void ModeScreen::ShowList() {
  // Clears the open area, so that ReloadDungeon doesn't select it again behind the list.
  arg->viewAreaId = 0;
  areaPage->SetActive(false);
  areaListView->Object().SetActive(true);
}

// ShowArea runs before the detail view gets the area, so the mode's parts know the area before one
// of its stages arrives. Until SelectStage replaces it, viewStageId can still name a stage of the
// area shown before.
void ModeScreen::SelectArea(const AreaPtr& area) {
  arg->viewAreaId = area->Id();
  ShowArea(area);
  areaDetailView->AreaView().SetDungeonArea(area, arg->viewStageId);
}

void ModeScreen::ReloadDungeon() {
  dungeon = FindDungeon(mode.type, arg->contentsId);
  // If the area has closed meanwhile, nothing is selected and the page keeps what it shows.
  if (const auto area = FindArea(dungeon.areas, arg->viewAreaId)) SelectArea(area);
}

// ---- Battles

engine::Task<> ModeScreen::Start() {
  const auto stage = areaDetailView->AreaView().SelectedStage();
  if (!stage || (mode.mayStart && !co_await mode.mayStart(stage))) co_return;
  if (mode.spendsItems && !co_await ConfirmItems(stage)) co_return;
  // Locked only after the questions, since the player may have left while one was open.
  const auto battles = entry.lock();
  if (!battles) co_return;
  // With ByStart a cleared stage opens the repeat dialog, while one not yet cleared, or any stage
  // in a party's room, starts at once.
  const bool repeats = mode.repeats == Repeats::ByStart && stage->IsClear() && !DungeonParty::IsInRoom();
  repeats ? battles->OpenRepeatSettings() : battles->Start();
}

// A party's members aren't asked: only the leader pays.
engine::Task<bool> ModeScreen::ConfirmItems(StagePtr stage) const {
  const auto cost = stage->BattleStartCheck()->ChallengeRights()->GetStartCost();
  if (cost->IsFree() || (DungeonParty::IsInRoom() && !DungeonParty::IsLeader())) return engine::Finished(true);
  const auto entered = entry.lock();
  const int32_t battles = entered ? entered->BattlesToStart() : 1;
  // The question names the total for the run: at 2 items a battle, 3 battles ask for 6. Without an
  // entry one battle is counted.
  const auto quantity = static_cast<int32_t>(cost->RequiredQuantity()) * battles;
  return ui::Confirm(battles == 1 ? app::Term("Dungeon/UseItemEnterConfirm", cost->Item()->name, quantity)
                                  : app::Term("Dungeon/UseItemsForRunConfirm", cost->Item()->name, quantity, battles));
}

}  // namespace dungeons
