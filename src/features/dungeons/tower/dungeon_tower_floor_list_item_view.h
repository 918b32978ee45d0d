// A floor of the tower in the list, with the friends who have got that far.

#pragma once

#include "engine/ui/button.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/dungeons/stages/detail/dungeon_monster_view.h"
#include "features/dungeons/tower/rules/dungeon_tower.h"

namespace dungeons {

using DungeonTowerFriends = std::vector<assets::ThumbnailPlayerData>;

class DungeonTowerFloorListItemView : public engine::Component {
 public:
  void SetFloor(const DungeonTowerFloor& floor, const DungeonTowerFriends& friends);
  // Marks the floor while it is selected, and once a sweep has passed it.
  void Follow(const rx::Observable<uint32_t>& selected, const rx::Observable<uint32_t>& swept, uint32_t number,
              const std::function<void()>& onTap);

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> floorNumberText{this, "floorNumberText"};
  engine::Ref<engine::SceneObject> challengingFloor{this, "challengingFloor"}, clearedFloor{this, "clearedFloor"};
  engine::Ref<engine::SceneObject> afterSweepClearedFloor{this, "afterSweepClearedFloor"};
  engine::Ref<engine::SceneObject> floorNumberLockObject{this, "floorNumberLockObject"};
  engine::Ref<engine::SceneObject> selectedObj{this, "selectedObj"}, sweepEffect{this, "sweepEffect"};
  engine::Ref<DungeonMonsterView> bossMonsterView{this, "bossMonsterView"};
  engine::RefList<common::ThumbnailPlayerIconView> friendIcons{this, "friendIcons",
                                                               5};  // the last ones; earlier ones fade

  rx::CompositeDisposable bindings;  // subscriptions for the floor that is shown now
};

}  // namespace dungeons
