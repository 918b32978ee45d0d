// "dungeon_weekmonster": the weekday dungeon. It opens on today's area, unless its argument names another.

#pragma once

#include "features/dungeons/modes/dungeon_week_monster_area_select_view.h"
#include "features/dungeons/modes/mode_screen.h"

namespace dungeons {

class DungeonWeekMonsterRootBehaviour : public ModeScreen {
 public:
  DungeonWeekMonsterRootBehaviour();

 private:
  void OpenAreas() override;
  void ShowArea(const AreaPtr& area) override;
  AreaPtr FirstArea() const;

  engine::Ref<DungeonWeekMonsterAreaSelectView> areaSelectView{this, "areaSelectView"};
};

}  // namespace dungeons
