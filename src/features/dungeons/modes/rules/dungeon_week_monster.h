// The weekday dungeon: an area for each day of the week, all open every day. Cleared stages can be skipped, and a boost
// multiplies the rewards.

#pragma once

#include "features/dungeons/stages/rules/dungeon_base_finder.h"

namespace dungeons {

StagePtr MakeWeekMonsterStage(const pmaster::Stage& row, DungeonStage::Parts parts);

// The first area of that day, or null.
AreaPtr GetDungeonAreaByDayOfWeek(const Dungeon& dungeon, engine::DayOfWeek day);

}  // namespace dungeons
