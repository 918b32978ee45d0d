/*
 * Chooses the text for a difficulty: 0 in a KingResurrection dungeon gives the trial term, and
 * other combinations use the localized name from the Difficulty enumeration.
 */
#include "features/dungeons/stages/rules/dungeon_difficulty.h"

#include "app/text/localized_format_string.h"
#include "master/enumeration_texts.h"
#include "proto/enum_system.pb.h"

namespace dungeons {

std::string DungeonDifficulty::GetDifficultyString(uint32_t difficulty, DungeonType type) {
  if (difficulty == 0 && type == DungeonType::KingResurrection) return app::Term("Dungeon/Difficulty_Trial");
  return master::Localize(proto::EnumGroup::Difficulty, difficulty);
}

}  // namespace dungeons
