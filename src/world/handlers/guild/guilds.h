// Guilds as lists show them.

#pragma once

#include "world/request.h"

namespace proto {
class GuildSummary;
}

namespace world {

// The guild on the square or one of those of data/world/shared/rankings.txt; null for any other.
const proto::GuildSummary* FindGuild(Request& request, uint64_t guildId);

}  // namespace world
