#pragma once

#include <vector>

#include "world/request.h"

namespace pmisc {
class GuildFacility;
}

namespace world {

// Returns the facilities that the guild's level has opened, after finishing builds whose time is over.
std::vector<pmisc::GuildFacility*> FacilitiesOf(Request& request, uint64_t guildId);
// Tells whether the training centre has as many skill points for the player as the smallest one can hold. A badge for
// each single point would be back within the hour.
bool IsTrainingWorthAVisit(Request& request);

}  // namespace world
