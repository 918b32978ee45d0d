// The raids of guilds: guild dungeons and holy beasts.

#pragma once

#include "world/request.h"

namespace proto {
class GuildDetail;
}

namespace world {

// Returns the guild of a raid; 0 for a raid that is open to all players.
uint64_t GuildOfRaid(Request& request, uint32_t raidId);
// Tells whether a member has called for help in one of the guild's raids. Until then they are closed to others.
bool HasCalledForHelp(Request& request, uint64_t guildId);
// Tells whether the raid's time is over. Raids that are open to all players have no end.
bool HasRaidPassed(Request& request, uint32_t raidId);
// Adds the end times of the guild's raids.
void ShowRaids(Request& request, proto::GuildDetail& detail);

}  // namespace world
