// "dungeon_tower": the floors as a list, with the selected one beside it.

#pragma once

#include <map>

#include "features/common/header/header_menu_view.h"
#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"
#include "features/dungeons/stages/start/dungeon_battle_entry.h"
#include "features/dungeons/stages/start/dungeon_battle_start_button_view.h"
#include "features/dungeons/tower/dungeon_tower_floor_list_item_view.h"
#include "scene/navigation/root_behaviour.h"

namespace dungeons {

class DungeonTowerRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ShowFloors();
  void ShowCell(DungeonTowerFloorListItemView& cell, const DungeonTowerFloor& floor);
  void SelectFloor(uint32_t number);
  const DungeonTowerFloor* FindFloor(uint32_t number) const;
  engine::Task<> SyncTop();

  engine::Task<> StartBattle();
  engine::Task<> Sweep();
  engine::Task<> ReplaySweep();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::VerticalScrollView> floorList{this, "floorList"};
  engine::Ref<engine::Text> currentFloorNumberText{this, "currentFloorNumberText"};
  engine::Ref<DungeonStageDetailView> stageDetailView{this, "stageDetailView"};
  engine::Ref<DungeonBattleStartButtonView> battleStartButtonView{this, "battleStartButtonView"};
  engine::Ref<engine::Button> sweepButton{this, "sweepButton"};
  engine::Ref<engine::Text> sweepConditionText{this, "sweepConditionText"};

  std::optional<DungeonTower> tower;
  std::map<uint32_t, DungeonTowerFriends> friends;  // by floor
  DungeonBattleEntry* entry = nullptr;
  rx::ReactiveProperty<uint32_t> selectedFloorNumber, sweptFloorNumber;
};

}  // namespace dungeons
