#pragma once

#include "world/request.h"

namespace world {

// Begins the groups that follow complete ones. Called at logins, too, because a new group may have been added.
void BeginNextImportantMissions(Request& request);
// Call it when an event opens. Progress for its missions counts from now on.
void BeginEventMissions(Request& request, uint32_t groupId);

}  // namespace world
