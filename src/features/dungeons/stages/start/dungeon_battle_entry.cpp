#include "features/dungeons/stages/start/dungeon_battle_entry.h"

#include "app/busy/shared_interactable_mask.h"
#include "audio/se_helper.h"
#include "engine/task/waits.h"
#include "features/battle/entry/repeat/battle_around_presenter.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "scene/args/field_args.h"
#include "scene/navigation/scene.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

using battle::BattleAroundPresenter;

DungeonBattleEntry& DungeonBattleEntry::For(scene::Scene& scene, Kind kind) {
  const auto entry = std::make_shared<DungeonBattleEntry>(kind);
  scene.Subscriptions() << [entry] {};
  return *entry;
}

DungeonBattleEntry::DungeonBattleEntry(Kind kind)
    : presenter([this, kind] {
        auto options = failureDialog.EntryOptions();
        if (kind == Kind::Raid) options.transition = battle::BattleSceneTransition::Raid;
        return options;
      }()) {
  model.canIntrude = kind == Kind::Open;
  if (kind == Kind::Raid)
    interactor.emplace<battle::RaidBattleEntryInteractor>(raid, presenter);
  else
    interactor.emplace<battle::PvESingleBattleEntryInteractor>(model, presenter);
}

void DungeonBattleEntry::SelectStage(StagePtr value) {
  stage = std::move(value);
  const battle::EntryStage selected{&stage->StageMaster(), stage->FixedStageSequenceId()};
  model.SelectStage(selected);
  raid.SelectStage(selected);
}

void DungeonBattleEntry::Start() {
  if (!stage) return;
  if (DungeonParty::IsInRoom()) return JumpLobby(stage->Id());
  model.SelectSingleEntry();
  raid.SelectIntrudeEntry();
}

void DungeonBattleEntry::Intrude() { model.SelectIntrudeEntry(); }

void DungeonBattleEntry::OpenRepeatSettings() {
  std::optional<int32_t> limit;
  if (const auto& check = stage->BattleStartCheck()) {
    if (!check->IsFreePossible()) return;
    const auto& rights = *check->ChallengeRights();
    if (!rights.IsEndless() && !rights.IsCostFree()) limit = rights.CurrentCount();
  }
  const auto settings = std::make_shared<battle::BattleAroundSettingModel>(limit);
  dialog = battle::SimpleBattleAroundSettingDialog::Create(settings, [this, settings] { Run(BeginRun(settings)); });
}

engine::Task<> DungeonBattleEntry::BeginRun(battle::AroundModelPtr settings) {
  const bool isInBackground = settings->IsBackgroundMode();
  if (isInBackground && !co_await ui::Confirm(app::Term("Dialog/BackgroundModeBody"))) co_return;
  audio::SeHelper::BattleStart();
  if (isInBackground) {
    BattleAroundPresenter::StartBattleBackground(*settings, stage->Id());
    co_return model.SelectBackgroundEntry({settings->aroundNum, settings->isDeadEnd});
  }
  BattleAroundPresenter::StartBattleAround(settings, stage->Id());
  model.SelectSingleEntry();
}

void DungeonBattleEntry::ContinueRun() {
  BattleAroundPresenter::ExecBattleAround();
  if (BattleAroundPresenter::IsActiveBattleAround()) Run(EnterWhenReady());
}

// The router takes no request until the scene has opened.
engine::Task<> DungeonBattleEntry::EnterWhenReady() {
  co_await engine::Until([] { return app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None; });
  if (stage && !DungeonParty::IsInRoom() && (!stage->BattleStartCheck() || stage->BattleStartCheck()->IsFreePossible()))
    model.SelectSingleEntry();
  else
    BattleAroundPresenter::EndBattleAround();
}

void JumpLobby(uint32_t stageId) {
  if (DungeonParty::IsLeader()) DungeonParty::SetStageIdAsync(stageId).Forget();
  scene::Transition::Jump("field_lobby", std::make_shared<scene::FieldLobbyArgs>());
}

}  // namespace dungeons
