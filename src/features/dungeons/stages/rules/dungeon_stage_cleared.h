// Whether the player has cleared a stage. Modes that keep a record of their own supply their own test.

#pragma once

#include <cstdint>
#include <functional>

namespace pmaster {
class Stage;
}

namespace dungeons {

using DungeonStageCleared = std::function<bool()>;

// The furthest stage that the player has cleared in a content; 0 for none.
uint32_t LastClearedStageId(uint32_t contentsId);

// By that stage in the abyss and the towers; any other stage counts as cleared. InvalidOperation for a stage that
// belongs to no content.
DungeonStageCleared MakeStageCleared(const pmaster::Stage& stage);

}  // namespace dungeons
