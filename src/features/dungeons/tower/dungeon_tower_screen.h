// The common part of all tower screens: the floors as a list, with the selected one beside it.

#pragma once

#include <map>

#include "features/common/header/header_menu_view.h"
#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"
#include "features/dungeons/stages/start/dungeon_battle_entry.h"
#include "features/dungeons/stages/start/dungeon_battle_start_button_view.h"
#include "features/dungeons/tower/dungeon_tower_floor_list_item_view.h"
#include "proto/enum_system.pb.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/row_wheel.h"

namespace proto {
class TowerTopResult;
}

namespace dungeons {

class DungeonTowerScreen : public scene::RootBehaviour {
 protected:
  engine::Task<> OpenAsync(scene::Scene& scene, DungeonType type, proto::FunctionalTutorialID::Enum tutorial);

  // Loads friends or rankings from the server, once the floors are known. Friends are shown on their floors.
  virtual engine::Task<> SyncTop() = 0;
  engine::Task<> ShowFriends(const proto::TowerTopResult& top);
  virtual void ShowFloor(const DungeonTowerFloor&) {}
  virtual bool AsksForClearedFloors() const { return true; }

  void SelectFloor(uint32_t number);  // also scrolls the floor to the middle of the list
  const DungeonTowerFloor* SelectedFloor() const;

  std::optional<DungeonTower> tower;
  rx::ReactiveProperty<uint32_t> sweptFloorNumber;

 private:
  void ShowFloors();
  void ShowBackgrounds();
  void ShowSelected(const DungeonTowerFloor& floor);
  const DungeonTowerFloor* FindFloor(uint32_t number) const;
  engine::Task<> StartBattle();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::VerticalScrollView> floorList{this, "floorList"};
  engine::Ref<engine::Text> currentFloorNumberText{this, "currentFloorNumberText"};
  engine::Ref<DungeonStageDetailView> stageDetailView{this, "stageDetailView"};
  engine::Ref<DungeonBattleStartButtonView> battleStartButtonView{this, "battleStartButtonView"};

  std::map<uint32_t, DungeonTowerFriends> friends;  // by floor
  std::weak_ptr<DungeonBattleEntry> entry;
  engine::Weak<ui::RowWheel> wheel;
  rx::ReactiveProperty<uint32_t> selectedFloorNumber;
};

}  // namespace dungeons
