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

// What they do together, by the best row of possession_skill that their levels reach. Null for none, and while a slot
// is free.
const pmaster::SkillModule* PowerOf(const std::vector<Spirit>& spirits);
std::vector<messages::PossessionType> TypesOf(const std::vector<Spirit>& spirits);

}  // namespace world
