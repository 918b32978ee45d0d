/*
 * Connects the story view, the model and the battle entry around one selected stage. Taps, the
 * stage selector and the opening choice all go through Select, which passes the stage on to the
 * others. Changes of the party or the repeat run only redraw the start button. Starting leads
 * either to the battle entry or to the scenario.
 */
#include "features/story/chapters/screen/dungeon_story_presenter.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/context/dungeon_context.h"
#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "engine/rx/time.h"
#include "features/common/unlocks/lock_view.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/story/chapters/reading_rewards.h"
#include "features/story/chapters/screen/dungeon_story_view.h"
#include "features/story/chapters/screen/round_button_view.h"
#include "features/story/chapters/selector/stage_selecter_view.h"
#include "features/story/scenarios/load_adventure.h"
#include "pmaster/area.pb.h"
#include "pmaster/stage.pb.h"

namespace story {

using dungeons::DungeonParty;
using engine::Task;

DungeonStoryPresenter::DungeonStoryPresenter(DungeonStoryView& view, DungeonStoryModel storyModel,
                                             std::shared_ptr<battle::IBattleEntryPresenter> entryPresenter)
    : view(view),
      model(std::move(storyModel)),
      entry(dungeons::DungeonBattleEntry::Kind::Open, std::move(entryPresenter)) {
  // Comes before the subscriptions, because their handlers dereference `stage`, which is null
  // until now.
  Select(model.StageToOpenOn(), true);

  subscriptions << view.ObserveTimelineTap().Subscribe([this](const StoryStageData* tapped) {
    if (!tapped->IsChallenge())
      return common::ShowLockCondition(tapped->dungeonStage->Name(), tapped->GetConditionText());
    Select(*tapped, false);
  });
  subscriptions << view.ObserveSelectorTap().Subscribe([this](auto) {
    dialog = StageSelecterView::Open(model.Dungeon(), *stage, [this](const auto& picked) { Select(picked, true); });
  });
  subscriptions << view.ObserveAroundTap().Subscribe([this](auto) { entry.SetUpRun(); });
  subscriptions << view.RoundButton().ObserveIntrude().Subscribe([this](auto) { entry.Intrude(); });
  subscriptions << rx::EveryValueChanged<bool>([this] { return entry.IsRunSetUp(); }).Subscribe([this](bool) {
    ShowStart();
  });
  RunOn(view.RoundButton().ObserveStart(), [this] { return Start(); });
  FollowParty();
  // Runs last, when the entry has its stage and the button already follows the run's state.
  entry.ContinueRun();
}

void DungeonStoryPresenter::FollowParty() {
  subscriptions << DungeonParty::ObserveState().Subscribe([this](auto) { ShowStart(); });
  subscriptions << DungeonParty::ObserveCreateParty().Subscribe([this](auto) {
    // A scenario stage is not passed to the party, which keeps the stage it had.
    if (stage->IsBattle()) DungeonParty::SetStageIdAsync(stage->Id()).Forget();
  });
  subscriptions << app::DungeonContext::Instance().ObserveOpenPartyMenuDialog().Subscribe([this](auto) {
    if (stage->IsBattle()) app::DungeonContext::Instance().SetStageIdForSearchParty(stage->Id());
  });
}

// ---- Selecting

void DungeonStoryPresenter::Select(const StoryStageData& value, bool scrolls) {
  // Comparing addresses is enough, since the stages come from the model's one tree. Tapping the
  // selected stage again neither restarts the music nor saves anything.
  if (stage == &value) return;
  const DungeonStory& story = *model.Dungeon();
  audio::BgmHelper::PlayById(story.GetQuestData(value.indexes).row->bgm_id());

  // Set before ShowStart, which reads it. The entry also gets its stage first, because ShowStart
  // asks it about the run.
  stage = &value;
  model.Select(value);
  entry.SelectStage(value.dungeonStage);
  ShowStart();
  view.Show(story, value, scrolls);
}

void DungeonStoryPresenter::ShowStart() const {
  // Read afresh on each call, so the callers needn't pass on what has changed.
  const StoryStartSituation now{DungeonParty::IsInRoom(), DungeonParty::IsAutoMatching(), entry.IsRunSetUp()};
  view.RoundButton().Show(StoryStart::For(*stage, now), stage->IsClear());
}

// ---- Starting

Task<> DungeonStoryPresenter::Start() {
  if (!stage->IsBattle()) return JumpAdventure();
  entry.Start();
  return engine::Finished();
}

// The stage is reported as cleared before the scenario plays, so it counts however the player leaves the scenario.
Task<> DungeonStoryPresenter::JumpAdventure() {
  audio::SeHelper::StrongSelect();
  // A local of the coroutine, so it is held across both waits and released when the coroutine
  // ends, even by an exception.
  const auto lock = app::LockInput();
  const pmaster::Stage& row = stage->StageMaster();
  // A stage that was already cleared isn't reported again and so leaves no rewards to show. If the
  // report throws, the scenario doesn't start.
  if (!stage->IsClear()) co_await ReportReading(row.id());
  // Skipping enters this same scene again with the same argument. The new screen then finds the
  // stage cleared, can move on to the next one and shows the rewards.
  if (model.SceneParameter()->isSkip) co_return scene::Transition::Next("dungeon_story", model.SceneParameter());
  scene::Transition::Jump("adventure", co_await LoadScenarioWithPreload(row.scenario_id()));
}

}  // namespace story
