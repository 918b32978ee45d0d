// Requests: stages that the player enters by handing in items.

#pragma once

#include "features/dungeons/stages/rules/dungeon_area.h"

namespace dungeons {

// Makes a request's stage: it can be repeated at once, but its first-clear rewards need a victory.
StagePtr MakeTriggerQuestStage(const pmaster::Stage& row, DungeonStage::Parts parts);
// Sorts the requests: those that the player can pay for first, then those of the latest event, then the easiest.
AreaPtr MakeTriggerQuestArea(const pmaster::Area& row, std::vector<StagePtr> stages, const AreaAccess& access);

}  // namespace dungeons
