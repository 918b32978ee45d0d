#pragma once

#include "world/request.h"

namespace world {

// Whether the player has received the guild's bonus of today.
bool HasLoggedIntoGuild(Request& request);

}  // namespace world
