// Begins the next round of events, seasons and contests, which repeat under the same ids. master/row_text.h has their
// dates.

#pragma once

#include "world/request.h"

namespace world {

// Resets a player's progress in everything that has opened or closed since their last request. Rewards that they had
// reached but not collected go to the present box. Call it before anything else is done for the player.
void BeginRounds(Request& request);

}  // namespace world
