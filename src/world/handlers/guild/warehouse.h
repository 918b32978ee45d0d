#pragma once

#include <vector>

#include "world/request.h"

namespace proto {
class GuildMemberList;
}

namespace world {

// Adds what the members have received from the warehouse this week, and what they may receive.
void AddReceivedPresents(Request& request, uint64_t guildId, proto::GuildMemberList& reply);

}  // namespace world
