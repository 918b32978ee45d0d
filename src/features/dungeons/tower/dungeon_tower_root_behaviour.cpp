#include "features/dungeons/tower/dungeon_tower_root_behaviour.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/context/dungeon_context.h"
#include "app/stored_data/stored_context.h"
#include "audio/se_helper.h"
#include "engine/task/waits.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "master/summaries/player_summaries.h"
#include "net/api/battle_api.h"
#include "pmaster/stage.pb.h"
#include "proto/dungeon.pb.h"
#include "puser/player.pb.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

using app::Term;

engine::Task<> DungeonTowerRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr auto kTutorial = proto::FunctionalTutorialID::DungeonTower;
  const auto arg = DungeonArgOf(scene, DungeonType::Tower);
  tower.emplace(FindDungeon(DungeonType::Tower, arg->contentsId));
  const auto& content = *tower->dungeon.content;
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = content.Name(), .help = kTutorial});
  PlayMusicOf(content);
  entry = &DungeonBattleEntry::For(scene);

  subscriptions << ObserveStartConditions().Subscribe([this](auto) {
    const DungeonTowerSweepStartCheck check(*tower);
    sweepButton->SetInteractable(check.IsPossibleSweep());
    sweepConditionText->SetText(check.ConditionText());
  });
  RunOn(sweepButton->ObserveClick(), [this] { return Sweep(); });
  RunOn(battleStartButtonView->OnClickStartObservable(), [this] { return StartBattle(); });

  co_await SyncTop();
  ShowFloors();
  SelectFloor(tower->CurrentFloor().number);
  scene.Run(scene::TutorialContext::LaunchIfNotDone(kTutorial));
}

engine::Task<> DungeonTowerRootBehaviour::SyncTop() {
  const auto top = co_await net::DungeonTowerApi::Top();
  std::vector<uint64_t> ids;
  for (const auto& [id, floor] : top->tower()) ids.push_back(id);
  for (const auto& summary : co_await master::DatabasePlayerSummary::GetAsync(ids)) {
    if (!summary->player) continue;
    const auto floor = top->tower().find(summary->player->player_id());
    if (floor != top->tower().end())
      friends[floor->second].push_back(assets::ThumbnailPlayerData::From(*summary->player));
  }
}

// ---- Floors

void DungeonTowerRootBehaviour::ShowFloors() {
  const auto fill = [this](engine::SceneObject& cell, int index) {
    ShowCell(*cell.Get<DungeonTowerFloorListItemView>(), engine::At(tower->floors, index));
  };
  floorList->UseCells<DungeonTowerFloorListItemView>();
  floorList->ResetList(static_cast<int>(tower->floors.size()), fill);
}

void DungeonTowerRootBehaviour::ShowCell(DungeonTowerFloorListItemView& cell, const DungeonTowerFloor& floor) {
  cell.SetFloor(floor, friends[floor.number]);
  cell.Follow(selectedFloorNumber, sweptFloorNumber, floor.number,
              [this, number = floor.number] { SelectFloor(number); });
}

const DungeonTowerFloor* DungeonTowerRootBehaviour::FindFloor(uint32_t number) const {
  const auto found = std::ranges::find(tower->floors, number, &DungeonTowerFloor::number);
  return found == tower->floors.end() ? nullptr : &*found;
}

void DungeonTowerRootBehaviour::SelectFloor(uint32_t number) {
  const auto* const floor = FindFloor(number);
  if (!floor) return;
  selectedFloorNumber = number;
  floorList->MoveToTargetIndex(static_cast<int>(floor - tower->floors.data()));
  currentFloorNumberText->SetText(Term("Tower/FloorNumber", number));
  stageDetailView->SetDungeonStage(floor->stage);
  battleStartButtonView->SetBattleStartCheck(floor->stage->BattleStartCheck());
  if (floor->status != DungeonTowerFloorStatus::Lock) entry->SelectStage(floor->stage);
}

// ---- Battles and sweeps

engine::Task<> DungeonTowerRootBehaviour::StartBattle() {
  const auto* const floor = FindFloor(selectedFloorNumber.Value());
  if (!floor) co_return;
  if (floor->status == DungeonTowerFloorStatus::Cleared &&
      !co_await ui::Confirm(Term("Tower/ClearedConfirmation"), Term("Yes"), Term("No")))
    co_return;
  audio::SeHelper::BattleStart();
  const auto& row = floor->stage->StageMaster();
  app::DungeonContext::Instance().TowerLastEntried(row.area_id(), row.id());
  entry->Start();
}

engine::Task<> DungeonTowerRootBehaviour::Sweep() {
  if (!DungeonTowerSweepStartCheck(*tower).IsPossibleSweep()) co_return;
  const auto reply = co_await net::DungeonTowerApi::Sweep();
  {
    const auto lock = app::LockInput();
    co_await ReplaySweep();
  }
  const uint32_t jobId = app::StoredContext::Instance().Get<puser::Player>()->job_id();
  co_await common::ItemGet::Open(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->rewards()),
                                 {.jobExpArgs = common::JobExperienceArgs(reply->before(), reply->after(), jobId),
                                  .title = Term("Dungeon/LabelSweepingComp").ToString()});
}

// Goes up from the first floor to the highest that is cleared.
engine::Task<> DungeonTowerRootBehaviour::ReplaySweep() {
  constexpr double kSeconds = 1.5;
  for (uint32_t number = 1; number < tower->arrivedFloorNumber; ++number) {
    SelectFloor(number);
    sweptFloorNumber = number;
    co_await engine::Seconds(kSeconds / tower->arrivedFloorNumber);
  }
}

}  // namespace dungeons
