#include "features/dungeons/tower/dungeon_tower_screen.h"

#include "app/context/dungeon_context.h"
#include "audio/se_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/dungeons/modes/mode_screen.h"
#include "master/summaries/player_summaries.h"
#include "pmaster/stage.pb.h"
#include "proto/dungeon.pb.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

using app::Term;

engine::Task<> DungeonTowerScreen::OpenAsync(scene::Scene& scene, DungeonType type,
                                             proto::FunctionalTutorialID::Enum tutorial) {
  const auto arg = DungeonArgOf(scene, type);
  tower.emplace(FindDungeon(type, arg->contentsId));
  const auto& content = *tower->dungeon.content;
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = content.Name(), .help = tutorial});
  PlayMusicOf(content);
  entry = &DungeonBattleEntry::For(scene);
  RunOn(battleStartButtonView->OnClickStartObservable(), [this] { return StartBattle(); });

  try {
    co_await SyncTop();
  } catch (const engine::Cancelled&) {
    // The request was refused and the player was told. The tower can be climbed without friends and rankings.
  }
  ShowFloors();
  SelectFloor(tower->CurrentFloor().number);
  if (tutorial != proto::FunctionalTutorialID::Init) scene.Run(scene::TutorialContext::LaunchIfNotDone(tutorial));
}

engine::Task<> DungeonTowerScreen::ShowFriends(const proto::TowerTopResult& top) {
  const std::map<uint64_t, uint32_t> floors(top.tower().begin(), top.tower().end());
  std::vector<uint64_t> ids;
  for (const auto& [id, floor] : floors) ids.push_back(id);
  for (const auto& summary : co_await master::DatabasePlayerSummary::GetAsync(ids)) {
    if (const auto& player = summary->player)
      friends[floors.at(player->player_id())].push_back(assets::ThumbnailPlayerData::From(*player));
  }
}

void DungeonTowerScreen::ShowFloors() {
  const auto fill = [this](engine::SceneObject& object, int index) {
    const auto& floor = engine::At(tower->floors, index);
    auto& cell = *object.Get<DungeonTowerFloorListItemView>();
    cell.SetFloor(floor, friends[floor.number]);
    cell.Follow(selectedFloorNumber, sweptFloorNumber, floor.number,
                [this, number = floor.number] { SelectFloor(number); });
  };
  floorList->UseCells<DungeonTowerFloorListItemView>();
  floorList->ResetList(static_cast<int>(tower->floors.size()), fill);
}

const DungeonTowerFloor* DungeonTowerScreen::FindFloor(uint32_t number) const {
  const auto found = std::ranges::find(tower->floors, number, &DungeonTowerFloor::number);
  return found == tower->floors.end() ? nullptr : &*found;
}

const DungeonTowerFloor* DungeonTowerScreen::SelectedFloor() const { return FindFloor(selectedFloorNumber.Value()); }

void DungeonTowerScreen::SelectFloor(uint32_t number) {
  const auto* const floor = FindFloor(number);
  if (!floor) return;
  selectedFloorNumber = number;
  floorList->MoveToTargetIndex(static_cast<int>(floor - tower->floors.data()));
  currentFloorNumberText->SetText(Term("Tower/FloorNumber", number));
  stageDetailView->SetDungeonStage(floor->stage);
  battleStartButtonView->SetBattleStartCheck(floor->stage->BattleStartCheck());
  if (floor->status != DungeonTowerFloorStatus::Lock) entry->SelectStage(floor->stage);
  ShowFloor(*floor);
}

engine::Task<> DungeonTowerScreen::StartBattle() {
  const auto* const floor = SelectedFloor();
  if (!floor) co_return;
  const bool isCleared = floor->status == DungeonTowerFloorStatus::Cleared;
  if (isCleared && AsksForClearedFloors() &&
      !co_await ui::Confirm(Term("Tower/ClearedConfirmation"), Term("Yes"), Term("No")))
    co_return;
  audio::SeHelper::BattleStart();
  const auto& row = floor->stage->StageMaster();
  app::DungeonContext::Instance().TowerLastEntried(row.area_id(), row.id());
  entry->Start();
}

}  // namespace dungeons
