// A difficulty as titles and chat messages name it.

#pragma once

#include <string>

#include "features/dungeons/stages/rules/dungeon_type.h"

namespace dungeons {

struct DungeonDifficulty {
  // `difficulty` is a proto::Difficulty::Enum. A king's stage without one is a trial.
  static std::string GetDifficultyString(uint32_t difficulty, DungeonType type);
};

}  // namespace dungeons
