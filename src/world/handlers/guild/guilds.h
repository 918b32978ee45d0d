// The guilds of this world, of data/world/shared/guilds.txt or founded by players, and who belongs to them.

#pragma once

#include <string>
#include <vector>

#include "features/guild/members/rules/guild_rights.h"
#include "world/request.h"

namespace pmisc {
class Guild;
class GuildBoard;
class GuildSearch;
}  // namespace pmisc
namespace proto {
class GuildSummary;
class PlayerSummary;
enum GuildMemberRole_Enum : int;
}  // namespace proto

namespace world {

// For a new guild or an old one.
std::string RequestedGuildName(Request& request);

// Guilds as lists show them; null for one that doesn't exist.
proto::GuildSummary* FindGuild(Request& request, uint64_t guildId);
uint32_t GuildRank(Request& request, const proto::GuildSummary& guild);  // by power, from 1
// What a guild owns and has decided.
pmisc::Guild& GuildById(Request& request, uint64_t guildId);
// The name of the period in which a guild can't change its symbol again: see periods.h.
std::string SymbolPeriod(uint64_t guildId);
pmisc::GuildSearch& SearchEntryOf(Request& request, uint64_t guildId);  // whether it wants to be recommended
pmisc::GuildBoard& BoardOf(Request& request, uint64_t guildId, uint32_t seq);
// The player's own; without one the request is refused.
pmisc::Guild& GuildOfPlayer(Request& request);
// The same for what not every member may do.
pmisc::Guild& GuildOfPlayer(Request& request, guild::GuildRight right);
bool HasRight(Request& request, guild::GuildRight right);

std::vector<uint64_t> OtherMemberIds(Request& request, uint64_t guildId);  // without the player who asks
std::vector<proto::PlayerSummary> MembersOf(Request& request, uint64_t guildId);
// A full guild refuses the request in its reply. Whoever enters has no open requests any more.
void EnterGuild(Request& request, uint64_t guildId, uint64_t playerId, proto::GuildMemberRole_Enum role);
// Without its leader the guild gets another one; without any member it is gone.
void LeaveGuild(Request& request, uint64_t playerId);
// Whoever still names a guild that is gone is in none: players without a name, whom no list of members shows, and what
// was saved when the world ended between two files.
void ForgetLostGuilds(Request& request);
void SetGuildRole(Request& request, uint64_t playerId, proto::GuildMemberRole_Enum role);
// Members grow, and their guild with them.
void UpdateGuildPower(Request& request, uint64_t guildId);
// What members keep with their own records: the guild's name, symbol, leader and announcement. After a change of one.
void TellMembers(Request& request, uint64_t guildId);

// ---- requests that nobody has answered yet, in both directions
inline constexpr char kInvitation[] = "invitation", kApplication[] = "application";

bool HasRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId);
void AddRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId, const std::string& comment);
// Refuses, in its reply, what isn't there.
void TakeRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId);
// Those of a player, in both directions: they have found a guild, or are gone.
void ForgetRequestsOf(Request& request, uint64_t playerId);
// Bots accept invitations, and the guilds that they lead take whoever applies, as long as there is room.
void AnswerGuildRequests(Request& request);

}  // namespace world
