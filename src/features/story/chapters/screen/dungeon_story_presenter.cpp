#include "features/story/chapters/screen/dungeon_story_presenter.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/context/dungeon_context.h"
#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "engine/task/waits.h"
#include "features/battle/entry/repeat/battle_around_presenter.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_battle_entry.h"
#include "features/story/chapters/reading_rewards.h"
#include "features/story/chapters/screen/dungeon_story_view.h"
#include "features/story/chapters/screen/round_button_view.h"
#include "features/story/chapters/selector/stage_selecter_view.h"
#include "features/story/chapters/stage_marks.h"
#include "features/story/scenarios/load_adventure.h"
#include "pmaster/area.pb.h"
#include "pmaster/stage.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace story {

using battle::BattleAroundPresenter;
using dungeons::DungeonParty;
using engine::Task;

DungeonStoryPresenter::DungeonStoryPresenter(DungeonStoryView& view, DungeonStoryModel storyModel,
                                             std::shared_ptr<battle::IBattleEntryPresenter> givenPresenter)
    : view(view),
      model(std::move(storyModel)),
      entryPresenter(givenPresenter ? std::move(givenPresenter)
                                    : std::make_shared<battle::BattleEntryPresenter>(failureDialog.EntryOptions())) {
  entry.canIntrude = true;
  Select(model.StageToOpenOn(), true);

  subscriptions << view.ObserveTimelineTap().Subscribe([this](const StoryStageData* tapped) {
    if (!tapped->IsChallenge()) return ShowLockCondition(tapped->dungeonStage->Name(), tapped->GetConditionText());
    Select(*tapped, false);
  });
  subscriptions << view.ObserveSelectorTap().Subscribe([this](auto) {
    dialog = StageSelecterView::Open(model.Dungeon(), *stage, [this](const auto& picked) { Select(picked, true); });
  });
  subscriptions << view.ObserveAroundTap().Subscribe([this](auto) { OpenAroundSettings(); });
  subscriptions << view.RoundButton().ObserveIntrude().Subscribe([this](auto) {
    audio::SeHelper::BattleStart();
    entry.SelectIntrudeEntry();
  });
  RunOn(view.RoundButton().ObserveStart(), [this] { return stage->IsBattle() ? StartBattle() : JumpAdventure(); });
  FollowParty();
  ContinueAroundBattle();
}

void DungeonStoryPresenter::FollowParty() {
  subscriptions << DungeonParty::ObserveState().Subscribe([this](auto) { ShowStart(); });
  subscriptions << DungeonParty::ObserveCreateParty().Subscribe([this](auto) {
    if (stage->IsBattle()) DungeonParty::SetStageIdAsync(stage->Id()).Forget();
  });
  subscriptions << app::DungeonContext::Instance().ObserveOpenPartyMenuDialog().Subscribe([this](auto) {
    if (stage->IsBattle()) app::DungeonContext::Instance().SetStageIdForSearchParty(stage->Id());
  });
}

// ---- Selecting

void DungeonStoryPresenter::Select(const StoryStageData& value, bool scrolls) {
  if (stage == &value) return;
  const DungeonStory& story = *model.Dungeon();
  audio::BgmHelper::PlayById(story.GetQuestData(value.indexes).row->bgm_id());

  stage = &value;
  model.Select(value);
  if (value.IsBattle()) entry.SelectStage({&value.StageMaster()});
  if (aroundModel) aroundModel->isActive = false;
  ShowStart();
  view.Show(story, value, scrolls);
}

void DungeonStoryPresenter::ShowStart() const {
  const StoryStartSituation now{DungeonParty::IsInRoom(), DungeonParty::IsAutoMatching(), IsAroundSetUp()};
  view.RoundButton().Show(StoryStart::For(*stage, now), stage->IsClear());
}

// ---- Starting

// The stage counts as cleared before it is shown, so it doesn't matter how the player leaves it.
Task<> DungeonStoryPresenter::JumpAdventure() {
  audio::SeHelper::StrongSelect();
  const auto lock = app::LockInput();
  const pmaster::Stage& row = stage->StageMaster();
  if (!stage->IsClear()) co_await ReportReading(row.id(), model.SceneParameter());
  if (model.SceneParameter()->isSkip) co_return scene::Transition::Next("dungeon_story", model.SceneParameter());
  scene::Transition::Jump("adventure", co_await LoadScenarioWithPreload(row.scenario_id()));
}

Task<> DungeonStoryPresenter::StartBattle() {
  audio::SeHelper::BattleStart();
  if (DungeonParty::IsInRoom()) co_return dungeons::JumpLobby(stage->Id());
  if (IsAroundSetUp() && aroundModel->IsBackgroundMode()) {
    if (!co_await ui::Confirm(app::Term("Dialog/BackgroundModeBody"))) co_return;
    BattleAroundPresenter::StartBattleBackground(*aroundModel, stage->Id());
    co_return entry.SelectBackgroundEntry({aroundModel->aroundNum, aroundModel->isDeadEnd});
  }
  if (IsAroundSetUp()) BattleAroundPresenter::StartBattleAround(aroundModel, stage->Id());
  entry.SelectSingleEntry();
}

// ---- Repeat battles

void DungeonStoryPresenter::OpenAroundSettings() {
  using Settings = battle::BattleAroundSettingView;
  if (!aroundModel) aroundModel = std::make_shared<battle::BattleAroundSettingModel>();
  dialog = Settings::Open(aroundModel, false, Settings::ViewMode::Full, [this] { ShowStart(); });
}

void DungeonStoryPresenter::ContinueAroundBattle() {
  BattleAroundPresenter::ExecBattleAround();
  if (!BattleAroundPresenter::IsActiveBattleAround()) return;
  if (DungeonParty::IsInRoom() || !stage->IsBattle()) return BattleAroundPresenter::EndBattleAround();
  Run(RequestAroundBattle(1));
}

Task<> DungeonStoryPresenter::RequestAroundBattle(double seconds) {
  const auto lock = app::LockInput();
  co_await engine::Seconds(seconds);
  audio::SeHelper::BattleStart();
  entry.SelectSingleEntry();
}

}  // namespace story
