// An attack, blow by blow: what it does to HP and guard, and how the target answers.

#pragma once

#include "world/referee/fighter.h"

namespace pmaster {
class SkillModule;
}

namespace world {

// Changes both fighters and adds the hits that clients show. Returns whether a blow landed.
bool Attack(const pmaster::SkillModule& module, Fighter& user, Fighter& target, engine::Random& random, Hits& hits);

}  // namespace world
