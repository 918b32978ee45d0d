#pragma once

#include "world/request.h"

namespace world {

// At a login: bots have hired the deck that the player offers, now and then. What it has earned waits for the player.
void HireWhileAway(Request& request, engine::DateTime lastLogin);

}  // namespace world
