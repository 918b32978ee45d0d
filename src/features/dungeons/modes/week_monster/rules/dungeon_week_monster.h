// The weekday dungeon: an area for each day of the week, all open every day. Cleared stages can be skipped, and a boost
// multiplies the rewards.

#pragma once

#include "features/dungeons/stages/rules/dungeon_base_finder.h"

namespace dungeons {

class DungeonWeekMonsterFinder : public DungeonBaseFinder {
 public:
  explicit DungeonWeekMonsterFinder(uint32_t contentsId = 0)
      : DungeonBaseFinder(DungeonType::WeekMonster, contentsId) {}

 private:
  master::List<pmaster::Area> AreaRows() const override;
  AreaPtr CreateDungeonArea(const pmaster::Area& area) const override;
  StagePtr CreateDungeonStage(const pmaster::Stage& stage, const AreaAccess& access) const override;
};

// The first area of that day, or null.
AreaPtr GetDungeonAreaByDayOfWeek(const Dungeon& dungeon, engine::DayOfWeek day);

}  // namespace dungeons
