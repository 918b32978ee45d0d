// The raids of guilds: their dungeons, and the holy beasts that they summon.

#pragma once

#include "world/request.h"

namespace proto {
class GuildDetail;
}

namespace world {

// The boss has fallen: the guild whose raid that was, if it was one's, is paid and goes on.
void WinGuildDungeon(Request& request, uint32_t raidId);
void WinHolyBeast(Request& request, uint32_t raidId);
// Those of guilds that are gone.
void EndLostGuildDungeons(Request& request);
void EndLostHolyBeasts(Request& request);

// Which guild's raid that is; 0 for one that is open to everybody.
uint64_t GuildOfRaid(Request& request, uint32_t raidId);
// Whether a member has called for help in one of the guild's raids, which are closed to others until then.
bool HasCalledForHelp(Request& request, uint64_t guildId);
// Whether its time is over. One that is open to everybody has no end.
bool HasRaidPassed(Request& request, uint32_t raidId);
// When those of the player's guild end.
void ShowRaids(Request& request, proto::GuildDetail& detail);

}  // namespace world
