// Another player and the weapons of their team, in the rows of the arena's lists.

#pragma once

#include "features/common/icons/equipment_icon_view.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/dungeons/arena/rules/dungeon_arena_records.h"

namespace dungeons {

class DungeonArenaPlayerView : public engine::Component {
 public:
  void Show(const DungeonArenaPlayer& player);

 private:
  engine::Ref<engine::Text> playerNameText{this, "playerNameText"};
  engine::Ref<common::JobMIconView> job{this, "job"};
  engine::Ref<common::CPView> combatPower{this, "combatPower"};
  engine::RefList<common::EquipmentIconView> equipmentIcons{this, "equipmentIcons", 3};
};

}  // namespace dungeons
