// How far the player has come with each kind of growth, from 0 to 1.

#pragma once

#include <cstdint>

namespace app {
class StoredContext;
}  // namespace app

namespace character {

class JobSkills;

struct PlayerProgress {
  // The levels of the learned nodes, of all levels that the board has.
  static float SkillBoard(const JobSkills& board);
  static float Elixirs(const app::StoredContext& stored);
  static float Animas(const app::StoredContext& stored);
  // Titles for rankings count only once rankings award them.
  static float Titles(const app::StoredContext& stored);

  // The progress within the guild's level; 1 at the last level, 0 for a level that the master data lacks.
  static float GuildLevel(uint32_t level, uint64_t totalExp);
};

// Whether the story has come far enough for guilds.
bool IsGuildOpened(const app::StoredContext& stored);

}  // namespace character
