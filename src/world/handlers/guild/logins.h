#pragma once

#include "world/request.h"

namespace world {

// Tells whether the player has received today's bonus of the guild.
bool HasLoggedIntoGuild(Request& request);

}  // namespace world
