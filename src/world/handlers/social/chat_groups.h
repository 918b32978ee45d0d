#pragma once

#include "world/request.h"

namespace world {

// Removes a deleted player from all chats. Their groups get another owner, or are deleted if only bots remain.
void LeaveChats(Request& request, uint64_t playerId);

}  // namespace world
