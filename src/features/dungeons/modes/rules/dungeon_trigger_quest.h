// Requests: stages that the player enters by handing in items.

#pragma once

#include "features/dungeons/stages/rules/dungeon_area.h"

namespace dungeons {

// Requests can be repeated at once, but their first clear counts like everywhere.
StagePtr MakeTriggerQuestStage(const pmaster::Stage& row, DungeonStage::Parts parts);
// Those that can be paid for come first, then those for the items of the latest event, then the easiest.
AreaPtr MakeTriggerQuestArea(const pmaster::Area& row, std::vector<StagePtr> stages, const AreaAccess& access);

}  // namespace dungeons
