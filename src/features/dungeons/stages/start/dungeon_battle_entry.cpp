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

std::weak_ptr<DungeonBattleEntry> DungeonBattleEntry::For(scene::Scene& scene, Kind kind) {
  const auto entry = std::make_shared<DungeonBattleEntry>(kind);
  scene.Subscriptions() << [entry] {};
  return entry;
}

DungeonBattleEntry::DungeonBattleEntry(Kind kind)
    : presenter([this, kind] {
        auto options = failureDialog.EntryOptions();
        if (kind == Kind::Raid) options.transition = battle::BattleSceneTransition::Raid;
        return options;
      }()) {
  if (kind == Kind::Raid) {
    raid.emplace(presenter);
  } else {
    single.emplace(presenter);
    single->model.canIntrude = kind == Kind::Open;
  }
  subscriptions << DungeonParty::ObserveState().Subscribe([this](auto) {
    if (DungeonParty::IsInRoom()) settings = nullptr;
  });
}

void DungeonBattleEntry::SelectStage(StagePtr value) {
  if (stage && stage->Id() != value->Id()) settings = nullptr;
  stage = std::move(value);
  const battle::EntryStage selected{&stage->StageMaster(), stage->FixedStageSequenceId()};
  raid ? raid->model.SelectStage(selected) : single->model.SelectStage(selected);
}

void DungeonBattleEntry::Start() {
  if (!stage) return;
  if (DungeonParty::IsInRoom()) {
    audio::SeHelper::StrongSelect();
    return JumpLobby(stage->Id());
  }
  IsRunSetUp() ? Run(BeginRun(settings)) : Enter();
}

void DungeonBattleEntry::Enter() {
  audio::SeHelper::BattleStart();
  raid ? raid->model.SelectIntrudeEntry() : single->model.SelectSingleEntry();
}

void DungeonBattleEntry::Intrude() {
  audio::SeHelper::BattleStart();
  single->model.SelectIntrudeEntry();
}

// ---- Repeat battles

std::optional<int32_t> DungeonBattleEntry::RepeatLimit() const {
  const auto& check = stage->BattleStartCheck();
  if (!check || check->ChallengeRights()->IsCostFree()) return {};
  return check->ChallengeRights()->CurrentCount();
}

void DungeonBattleEntry::OpenRepeatSettings() {
  const auto run = std::make_shared<battle::BattleAroundSettingModel>(RepeatLimit());
  dialog = battle::SimpleBattleAroundSettingDialog::Create(run, [this, run] { Run(BeginRun(run)); });
}

void DungeonBattleEntry::SetUpRun() {
  using Settings = battle::BattleAroundSettingView;
  if (!settings) settings = std::make_shared<battle::BattleAroundSettingModel>(RepeatLimit());
  dialog = Settings::Open(settings, false, Settings::ViewMode::Full);
}

engine::Task<> DungeonBattleEntry::BeginRun(battle::AroundModelPtr run) {
  // The items may have been spent elsewhere since the run was set up.
  const int32_t possible = RepeatLimit().value_or(run->aroundNum);
  if (possible < run->aroundNum) {
    run->aroundNum = possible;
    co_await ui::Inform(app::Term("Dungeon/InvalidAroundCount", possible));
  }
  if (!run->IsBackgroundMode()) {
    BattleAroundPresenter::StartBattleAround(run, stage->Id());
    co_return Enter();
  }
  if (!co_await ui::Confirm(app::Term("Dialog/BackgroundModeBody"))) co_return;
  audio::SeHelper::BattleStart();
  BattleAroundPresenter::StartBattleBackground(*run, stage->Id());
  single->model.SelectBackgroundEntry({run->aroundNum, run->isDeadEnd});
}

void DungeonBattleEntry::ContinueRun() {
  BattleAroundPresenter::ExecBattleAround();
  if (BattleAroundPresenter::IsActiveBattleAround()) Run(EnterNextBattle(1));
}

engine::Task<> DungeonBattleEntry::EnterNextBattle(double pause) {
  // The router takes no request until the scene has opened.
  co_await engine::Until([] { return app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None; });
  {
    const auto lock = app::LockInput();
    co_await engine::Seconds(pause);
  }
  if (stage && !DungeonParty::IsInRoom() && (!stage->BattleStartCheck() || stage->BattleStartCheck()->IsFreePossible()))
    Enter();
  else
    BattleAroundPresenter::EndBattleAround();
}

void JumpLobby(uint32_t stageId) {
  if (DungeonParty::IsLeader()) DungeonParty::SetStageIdAsync(stageId).Forget();
  scene::Transition::Jump("field_lobby", std::make_shared<scene::FieldLobbyArgs>());
}

}  // namespace dungeons
