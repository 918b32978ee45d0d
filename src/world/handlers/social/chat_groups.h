#pragma once

#include "world/request.h"

namespace world {

// A group that was theirs passes to another player, or ends when only bots are left.
void LeaveChatGroups(Request& request, uint64_t playerId);

}  // namespace world
