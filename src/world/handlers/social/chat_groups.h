#pragma once

#include "world/request.h"

namespace world {

// Removes a deleted player from all chats. Their groups get another owner, or are deleted if only bots remain.
void LeaveChats(Request& request, uint64_t playerId);

// For a world that begins without the seasoned player, whose id its first newcomer gets. Removes their sample
// conversation, but nothing that the newcomer has written, and only invites the newcomer to their group.
void ForgetSeasonedPlayersChats(Request& request);

}  // namespace world
