// Guilds that bots lead. Bots bid, summon beasts and answer requests to join, but they build nothing and arrange
// nothing, so they make players their deputies.

#pragma once

#include "features/guild/members/rules/guild_rights.h"
#include "world/request.h"

namespace world {

bool IsLedByPlayer(Request& request, uint64_t guildId);

// Tells whether players do in their guild what the right allows: a leader does, and so does a deputy who was online
// within a week. Otherwise it is up to the bots.
bool IsUpToPlayers(Request& request, uint64_t guildId, guild::GuildRight right);

// Makes the player a deputy from their second day in a guild that a bot leads. It happens once while they are there, so
// those who resign stay members.
void AppointDeputy(Request& request);

// Returns whether a player is a deputy in a guild without a player as leader, and has joined less than a week ago. Such
// deputies can't expel members or surrender wars, except practice battles, as no leader would stop them.
bool IsNewDeputy(Request& request, uint64_t playerId);

}  // namespace world
