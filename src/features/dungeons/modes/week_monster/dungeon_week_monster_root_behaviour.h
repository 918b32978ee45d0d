// "dungeon_weekmonster": the weekday dungeon. It opens on today's area, unless its argument names another.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/dungeons/menu/area_detail/dungeon_area_detail_view.h"
#include "features/dungeons/modes/week_monster/dungeon_week_monster_area_select_view.h"
#include "features/dungeons/stages/rules/dungeon_base_finder.h"
#include "scene/navigation/root_behaviour.h"

namespace dungeons {

// Shows one area of the weekday dungeon at a time. The dungeon is found once at the start, and
// choosing a day only picks another of its areas.
class DungeonWeekMonsterRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  AreaPtr FirstArea(uint32_t namedAreaId) const;
  void BindDays();
  void ShowArea(const AreaPtr& area, uint32_t stageId = 0);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<DungeonWeekMonsterAreaSelectView> areaSelectView{this, "areaSelectView"};
  engine::Ref<DungeonAreaDetailView> areaDetailView{this, "areaDetailView"};
  engine::Ref<engine::SceneObject> boostMark{this, "boostMark"};

  // Kept as a member because the handler for a chosen day reads it after StartAsync has ended.
  Dungeon dungeon;
};

}  // namespace dungeons
