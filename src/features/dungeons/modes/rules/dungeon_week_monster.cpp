/*
 * Makes weekday stages whose skip check asks the stored data anew for a clear, and finds the area
 * that belongs to a day.
 */
#include "features/dungeons/modes/rules/dungeon_week_monster.h"

#include "features/dungeons/modes/rules/dungeon_week_monster_challenge_rights.h"
#include "pmaster/area.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

StagePtr MakeWeekMonsterStage(const pmaster::Stage& row, DungeonStage::Parts parts) {
  parts.stageCleared = [stageId = row.id()] { return IsWeekMonsterStageCleared(stageId); };
  parts.skipCheck = std::make_shared<DungeonSkipCheck>(parts.stageCleared, parts.battleStartCheck);
  return std::make_shared<DungeonStage>(row, std::move(parts));
}

AreaPtr GetDungeonAreaByDayOfWeek(const Dungeon& dungeon, engine::DayOfWeek day) {
  // GetTargetDayOfWeek throws for an area that is closed on every weekday, so such areas must
  // already be gone from the dungeon, as they are when FindDungeon makes it.
  const auto found =
      std::ranges::find(dungeon.areas, day, [](const AreaPtr& area) { return GetTargetDayOfWeek(area->Area()); });
  return found == dungeon.areas.end() ? nullptr : *found;
}

}  // namespace dungeons
