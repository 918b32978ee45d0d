#pragma once

#include "world/request.h"

namespace world {

// Removes a deleted player from all chats. Their groups get another owner, or are deleted if only bots remain.
void LeaveChats(Request& request, uint64_t playerId);

// For a world that begins without the seasoned player, whose id its first newcomer gets. Removes their sample
// conversation and their place in a group. Newcomers keep what they have written, and a group in which they have.
void ForgetSeasonedPlayersChats(Request& request);

}  // namespace world
