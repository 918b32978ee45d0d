#pragma once

#include "world/request.h"

namespace world {

// Begins the missions of a new day or week, and pays the experience of those whose target is reached.
void UpdateSeasonMissions(Request& request);

}  // namespace world
