// Possession: skills call spirits, each into the next free slot. Once all slots are taken, the fighter lets them loose
// together.

#pragma once

#include <cstdint>
#include <vector>

#include "realtime/messages/enumerations.h"

namespace pmaster {
class SkillModule;
}

namespace world {

namespace messages = realtime::messages;

struct Spirit {
  messages::PossessionType type;
  uint32_t level;
};

// The skill that the spirits release together: the best row of possession_skill for their levels. Null while a slot is
// free.
const pmaster::SkillModule* PowerOf(const std::vector<Spirit>& spirits);
std::vector<messages::PossessionType> TypesOf(const std::vector<Spirit>& spirits);

}  // namespace world
