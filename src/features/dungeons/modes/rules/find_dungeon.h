// The dungeon of any content, by the rules of its mode: which areas it has, what a battle takes, and with whom it is
// played. The table in find_dungeon.cpp has a row for each mode.

#pragma once

#include "features/dungeons/stages/rules/dungeon_base_finder.h"

namespace dungeons {

// An id of 0 is the first content of that type that is open now. ArgumentError when there is no such content.
Dungeon FindDungeon(DungeonType type, uint32_t contentsId = 0);

// The tries of any player on a stage, as its mode counts them.
ChallengeRightsPtr ChallengeRightsOf(const app::StoredContext& stored, const pmaster::Stage& stage);

// Whether a party may play the stage. Parties may choose all battles of the story.
bool IsForParties(const pmaster::Stage& stage);

enum class AreaOrder { ClosingFirst, ClosingLast };

// Sorts areas: those that are open now first. Both groups are ordered by the time at which they next close or open.
std::vector<AreaPtr> OpenAreasFirst(std::vector<AreaPtr> areas, AreaOrder order);

}  // namespace dungeons
