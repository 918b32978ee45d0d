#pragma once

#include "world/request.h"

namespace world {

// Tells whether the player has opened the guild's hall today and has received the day's bonus, perhaps in another
// guild.
bool HasLoggedIntoGuild(Request& request);

}  // namespace world
