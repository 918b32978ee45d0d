#pragma once

#include "world/request.h"

namespace world {

// What follows on the groups that are complete. At a login too: a group may be newer than the player's last reward.
void BeginNextImportantMissions(Request& request);
// When an event opens: from now on counts what its missions want.
void BeginEventMissions(Request& request, uint32_t groupId);

}  // namespace world
