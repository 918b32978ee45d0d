// Whether the player has cleared a stage. Modes that keep a record of their own supply their own test.

#pragma once

#include <functional>

namespace pmaster {
class Stage;
}

namespace dungeons {

using DungeonStageCleared = std::function<bool()>;

// Tests the player's progress in the abyss and the towers; any other stage counts as cleared. InvalidOperation for a
// stage that belongs to no content.
DungeonStageCleared MakeStageCleared(const pmaster::Stage& stage);

}  // namespace dungeons
