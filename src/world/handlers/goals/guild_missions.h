#pragma once

#include "proto/guild_contents.pb.h"
#include "world/request.h"

namespace world {

// What the members of the player's guild have taken on today, and in this week.
pmisc::GuildPersonalMissionList PersonalMissionsOf(Request& request);
pmisc::GuildSharedMissionList SharedMissionsOf(Request& request);

// Somebody leaves their guild. Others can take on what they haven't done.
void FreeMissions(Request& request, uint64_t playerId);

}  // namespace world
