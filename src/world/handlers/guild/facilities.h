#pragma once

#include <vector>

#include "world/request.h"

namespace pmisc {
class GuildFacility;
}

namespace world {

// Returns the facilities that the guild's level has opened, after finishing builds whose time is over.
std::vector<pmisc::GuildFacility*> FacilitiesOf(Request& request, uint64_t guildId);
// Tells whether the training centre has skill points for the player.
bool HasTrainingPoints(Request& request);

}  // namespace world
