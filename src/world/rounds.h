// Events, seasons and contests that repeat under the same ids: master/row_text.h has their dates.

#pragma once

#include "world/request.h"

namespace world {

// At a login: the player begins anew in all that has opened or ended since their last one.
void BeginRounds(Request& request, engine::DateTime lastLogin);

}  // namespace world
