// What skills do besides their blows: healing, buffs, ailments and their cures, and spirits.

#pragma once

#include "world/referee/fighter.h"

namespace engine {
class Random;
}
namespace pmaster {
class SkillModule;
}

namespace world {

// Changes both, and adds what the clients are to show. A revival reaches the target's fallen lines.
void ApplyModule(const pmaster::SkillModule& module, Fighter& user, FightingDeck& target, engine::Random& random,
                 Hits& hits);

// The buffs and debuffs of a group (0 for none), and its ailments without fail.
void Modify(uint32_t paramGroupId, Fighter& target, Hits& hits);
void Inflict(uint32_t ailmentGroupId, Fighter& target, Hits& hits);
// Whether the group only revives, and no line of the deck has fallen.
bool HasNobodyToRevive(uint32_t ailmentGroupId, const FightingDeck& deck);
// One fallen line for each revival in the group that succeeds.
void ReviveFallen(uint32_t ailmentGroupId, FightingDeck& deck, engine::Random& random, Hits& hits);

messages::HitEffect HitOn(const Fighter& target, messages::OperationType type, int32_t value);
bool Chance(engine::Random& random, double probability);

}  // namespace world
