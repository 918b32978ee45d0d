#include "features/dungeons/stages/start/dungeon_battle_entry.h"

#include "app/stored_data/stored_context.h"
#include "audio/se_helper.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "master/master_util.h"
#include "scene/args/field_args.h"
#include "scene/navigation/scene.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

using battle::RepeatRun;
using battle::RepeatSettings;

std::weak_ptr<DungeonBattleEntry> DungeonBattleEntry::For(scene::Scene& scene, Kind kind) {
  const auto entry = std::make_shared<DungeonBattleEntry>(kind);
  scene.Subscriptions() << [entry] {};
  return entry;
}

DungeonBattleEntry::DungeonBattleEntry(Kind kind, battle::EntryPresenterPtr presenter) {
  if (!presenter) presenter = MakePresenter(kind);
  if (kind == Kind::Raid) {
    raid.emplace(std::move(presenter));
  } else {
    single.emplace(std::move(presenter), kind == Kind::Open);
  }
  subscriptions << DungeonParty::ObserveState().Subscribe([this](auto) {
    if (DungeonParty::IsInRoom()) setUp = nullptr;
  });
}

battle::EntryPresenterPtr DungeonBattleEntry::MakePresenter(Kind kind) {
  auto options = failureDialog.EntryOptions();
  if (kind == Kind::Raid) options.transition = battle::BattleSceneTransition::Raid;
  return std::make_shared<battle::BattleEntryPresenter>(options);
}

void DungeonBattleEntry::SelectStage(StagePtr value) {
  if (stage && stage->Id() != value->Id()) setUp = nullptr;
  stage = std::move(value);
  if (!stage->IsBattle()) return;
  const battle::EntryStage selected{&stage->StageMaster(), stage->FixedStageSequenceId()};
  raid ? raid->SelectStage(selected) : single->SelectStage(selected);
}

void DungeonBattleEntry::Start() {
  if (!stage) return;
  if (DungeonParty::IsInRoom()) {
    audio::SeHelper::StrongSelect();
    return JumpLobby(stage->Id());
  }
  IsRunSetUp() ? Run(BeginRun(setUp)) : Enter();
}

void DungeonBattleEntry::Enter() {
  audio::SeHelper::BattleStart();
  raid ? raid->Start() : single->Start();
}

void DungeonBattleEntry::Intrude() {
  audio::SeHelper::BattleStart();
  single->Intrude();
}

// ---- Repeat battles

std::optional<int32_t> DungeonBattleEntry::RepeatLimit() const {
  const auto& check = stage->BattleStartCheck();
  if (!check || check->ChallengeRights()->IsCostFree()) return {};
  return check->ChallengeRights()->CurrentCount();
}

int32_t DungeonBattleEntry::BattlesToStart() const {
  return IsRunSetUp() ? std::min(setUp->battles, RepeatLimit().value_or(setUp->battles)) : 1;
}

void DungeonBattleEntry::OpenRepeatSettings() {
  const auto run = RepeatSettings::Load(RepeatLimit());
  dialog = battle::SimpleBattleAroundSettingDialog::Create(run, [this, run] { Run(BeginRun(run)); });
}

void DungeonBattleEntry::SetUpRun() {
  using Settings = battle::BattleAroundSettingView;
  const auto run = setUp ? setUp : RepeatSettings::Load(RepeatLimit());
  dialog = Settings::Open(run, Settings::Use::BeforeRun, battle::RepeatRole::Alone, [this, run](bool isWanted) {
    setUp = isWanted && !DungeonParty::IsInRoom() ? run : nullptr;
  });
}

engine::Task<> DungeonBattleEntry::BeginRun(battle::RepeatSettingsPtr run) {
  // The items may have been spent elsewhere since the run was set up.
  const int32_t possible = RepeatLimit().value_or(run->battles);
  if (possible < run->battles) {
    run->battles = possible;
    co_await ui::Inform(app::Term("Dungeon/InvalidAroundCount", possible));
    if (possible <= 0) co_return;
  }
  if (run->mode != RepeatSettings::Mode::Background) {
    setUp = nullptr;
    RepeatRun::Start(run, stage->Id());
    co_return Enter();
  }
  const auto payRate = master::MasterUtil::GetConstantValue<double>("background_battle_pay_rate", 1);
  const items::LightweightInventory inventory(app::StoredContext::Instance());
  if (!co_await ui::Confirm(
          app::Term("Dialog/BackgroundModeBody", payRate, inventory.Character().Free(), inventory.Accessory().Free())))
    co_return;
  audio::SeHelper::BattleStart();
  RepeatRun::LogBackgroundRun(*run, stage->Id());
  single->StartInBackground({run->battles, run->isDeadEnd});
}

void DungeonBattleEntry::ContinueRun() {
  const auto enter = [this] {
    Enter();
    return true;
  };
  Run(RepeatRun::Next({[this](uint32_t stageId) { return CanRepeat(stageId); }, enter}));
}

// False once the stage has closed, since the screen then shows another one.
bool DungeonBattleEntry::CanRepeat(uint32_t stageId) const {
  if (!stage || stage->Id() != stageId || DungeonParty::IsInRoom()) return false;
  const auto& check = stage->BattleStartCheck();
  return check ? check->IsFreePossible() : stage->Lock()->IsUnlocked();
}

void JumpLobby(uint32_t stageId) {
  if (DungeonParty::IsLeader()) DungeonParty::SetStageIdAsync(stageId).Forget();
  scene::Transition::Jump("field_lobby", std::make_shared<scene::FieldLobbyArgs>());
}

}  // namespace dungeons
