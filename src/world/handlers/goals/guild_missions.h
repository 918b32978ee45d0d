#pragma once

#include "proto/guild_contents.pb.h"
#include "world/request.h"

namespace world {

// The missions that members of the player's guild have accepted today and in this week.
pmisc::GuildPersonalMissionList PersonalMissionsOf(Request& request);
pmisc::GuildSharedMissionList SharedMissionsOf(Request& request);

// Call it when a player leaves their guild. Other members can then accept the missions that the player held.
void FreeMissions(Request& request, uint64_t playerId);

}  // namespace world
