#pragma once

#include "world/request.h"

namespace world {

// Called when a raid's boss was defeated. If it belongs to a guild dungeon, the guild is rewarded and the next boss
// appears. The guild's history names the winner, who may have deleted their data.
void WinGuildDungeon(Request& request, uint32_t raidId, const std::string& winner);
// Returns the guild that has defeated a raid's boss lately, or 0. Helpers know only the raid that they were called to.
uint64_t GuildOfFelledBoss(Request& request, uint32_t raidId);
// Ends the raids of deleted guilds.
void EndLostGuildDungeons(Request& request);

}  // namespace world
