#pragma once

#include "world/request.h"

namespace world {

// Call it at a login. Bots may have hired the player's deck meanwhile, and the earnings can then be received.
void HireWhileAway(Request& request, engine::DateTime lastLogin);

}  // namespace world
