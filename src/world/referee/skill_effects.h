// Effects of skills besides damage: healing, buffs, ailments, cures and spirits.

#pragma once

#include "world/referee/fighter.h"

namespace engine {
class Random;
}
namespace pmaster {
class SkillModule;
}

namespace world {

// Changes both fighters and adds the hits that clients show. A revival reaches the target's fallen lines.
void ApplyModule(const pmaster::SkillModule& module, Fighter& user, FightingDeck& target, engine::Random& random,
                 Hits& hits);

// Apply the buffs and debuffs, or the ailments, of a group (0 for none). They can't be resisted.
void Modify(uint32_t paramGroupId, Fighter& target, Hits& hits);
void Inflict(uint32_t ailmentGroupId, Fighter& target, Hits& hits);
// Whether the group only revives, and no line of the deck has fallen.
bool HasNobodyToRevive(uint32_t ailmentGroupId, const FightingDeck& deck);
// Revives one fallen line for each revival of the group that succeeds.
void ReviveFallen(uint32_t ailmentGroupId, FightingDeck& deck, engine::Random& random, Hits& hits);

messages::HitEffect HitOn(const Fighter& target, messages::OperationType type, int32_t value);
bool Chance(engine::Random& random, double probability);

}  // namespace world
