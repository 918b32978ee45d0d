#pragma once

#include "world/request.h"

namespace world {

// When they delete their data, nobody waits to read them any more. A group that was theirs passes to another player, or
// ends when only bots are left.
void LeaveChats(Request& request, uint64_t playerId);

}  // namespace world
