#pragma once

#include <vector>

#include "world/request.h"

namespace pmisc {
class GuildFacility;
}

namespace world {

// Those that the guild's level has opened, with the builds finished that are over.
std::vector<pmisc::GuildFacility*> FacilitiesOf(Request& request, uint64_t guildId);
// Whether the training centre has points for the player.
bool HasTrainingPoints(Request& request);

}  // namespace world
