// Combines a job, a deck's equipment and passive skills into the stats of each line. The player's own deck and another
// player's differ only in where the passive skills come from.

#pragma once

#include "features/character/stats/rules/deck_lines.h"
#include "features/character/stats/rules/parameter_entity.h"
#include "features/character/stats/rules/passive_skills/passive_skill_table.h"

namespace app {
class StoredContext;
}

namespace character {

struct LinePassiveSkills {
  PassiveSkillTable main, sub;
};

class DeckCalculator {
 public:
  // Without `isIncludeAll`, lines that have no main front weapon don't count for the deck's bonuses. `stored` has what
  // the player has liberated, and outlives this.
  DeckCalculator(const app::StoredContext& stored, uint32_t jobId, uint32_t jobLevel, DeckLines lines,
                 bool isIncludeAll);

  // Throws ArgumentOutOfRange beyond the last line.
  const DeckLineEquipment& Line(size_t index) const;
  const DeckBonus& Bonus() const { return bonus; }
  ParameterInputs InputsOf(const DeckLineEquipment& line, const LinePassiveSkills& skills, bool withRaceBonus) const;

 private:
  const app::StoredContext& stored;
  uint32_t jobId;
  ParameterSet jobBase;
  DeckLines lines;
  DeckBonus bonus;
};

}  // namespace character
