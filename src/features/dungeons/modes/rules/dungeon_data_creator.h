// A stage's area and start check from its id alone, for the party's lobby.

#pragma once

#include "features/dungeons/stages/rules/dungeon_base_finder.h"

namespace dungeons {

// The dungeon by the rules of its mode. Throws ArgumentError for contents without stages.
Dungeon FindDungeonOf(const pmaster::Contents& contents);

struct DungeonDataCreator {
  // ArgumentError for a stage that no party can choose, or that isn't open.
  explicit DungeonDataCreator(uint32_t stageId);

  AreaPtr area;                    // null in the arena
  StartCheckPtr battleStartCheck;  // ignores the party's state
};

}  // namespace dungeons
