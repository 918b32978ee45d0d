// Events, seasons and contests that repeat under the same ids: master/row_text.h has their dates.

#pragma once

#include "world/request.h"

namespace world {

// Before anything else is done for a player: they begin anew in all that has opened or ended since the last time, and
// find what they had reached in it in the present box.
void BeginRounds(Request& request);

}  // namespace world
