// What one module of a skill does to one target: the referee's formulas.

#pragma once

#include "realtime/messages/skill_messages.h"
#include "world/referee/fighter.h"

namespace engine {
class Random;
}
namespace pmaster {
class SkillModule;
}

namespace world {

using Hits = std::vector<messages::HitEffect>;

// Changes both characters, and adds what the clients are to show.
void ApplyModule(const pmaster::SkillModule& module, Fighter& user, Fighter& target, engine::Random& random,
                 Hits& hits);

// Lets buffs and ailments run; returns the ticks of poison and regeneration.
Hits AdvanceEffects(Fighter& fighter, float seconds);

messages::HitEffect HitOn(const Fighter& target, messages::OperationType type, int32_t value);

}  // namespace world
