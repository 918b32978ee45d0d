#pragma once

#include "world/request.h"

namespace world {

// Called when a raid's boss was defeated. If it is a holy beast, its guild is rewarded.
void WinHolyBeast(Request& request, uint32_t raidId);
// Ends the raids of deleted guilds.
void EndLostHolyBeasts(Request& request);

}  // namespace world
