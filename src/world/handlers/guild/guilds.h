// The world's guilds and their members. Guilds come from data/world/shared/guilds.txt or were founded by players.

#pragma once

#include <optional>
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

// Returns the name that the request wants to give a guild. An invalid name is refused.
std::string RequestedGuildName(Request& request);

// Returns a guild's summary for lists, null if the guild doesn't exist.
proto::GuildSummary* FindGuild(Request& request, uint64_t guildId);
uint32_t GuildRank(Request& request, const proto::GuildSummary& guild);  // by power, from 1
// Returns a guild's possessions and settings.
pmisc::Guild& GuildById(Request& request, uint64_t guildId);
// For a while after a change, a guild can't change its symbol again. Returns when it can; none if it can now.
std::optional<engine::DateTime> SymbolLockedUntil(Request& request, uint64_t guildId);
void LockSymbol(Request& request, uint64_t guildId);
pmisc::GuildSearch& SearchEntryOf(Request& request, uint64_t guildId);  // whether it wants to be recommended
pmisc::GuildBoard& BoardOf(Request& request, uint64_t guildId, uint32_t seq);
// Returns the player's guild. A player without a guild is refused.
pmisc::Guild& GuildOfPlayer(Request& request);
// The same for actions that need a right. Players without the right are refused.
pmisc::Guild& GuildOfPlayer(Request& request, guild::GuildRight right);
bool HasRight(Request& request, guild::GuildRight right);

std::vector<uint64_t> OtherMemberIds(Request& request, uint64_t guildId);  // without the player who asks
std::vector<proto::PlayerSummary> MembersOf(Request& request, uint64_t guildId);
// Returns when a member joined their guild. Members of the sample guilds have always been there.
engine::DateTime JoinedAt(Request& request, uint64_t memberId);
// Adds a player to a guild and deletes their open requests. A full guild refuses in the reply.
void EnterGuild(Request& request, uint64_t guildId, uint64_t playerId, proto::GuildMemberRole_Enum role);
// Removes a player from their guild. If the leader leaves, another member takes their place; the last member's guild is
// deleted.
void LeaveGuild(Request& request, uint64_t playerId);
// Clears the guild of players whose guild no longer exists. LeaveGuild() doesn't find players without a name, and a
// crash can save players and guilds differently.
void ForgetLostGuilds(Request& request);
void SetGuildRole(Request& request, uint64_t playerId, proto::GuildMemberRole_Enum role);
// Updates the guild's power to the sum of its members' power.
void UpdateGuildPower(Request& request, uint64_t guildId);
// Copies the guild's name, symbol, leader and announcement into its members' records. Call it after changing one of
// them.
void TellMembers(Request& request, uint64_t guildId);

// ---- open invitations and requests to join
inline constexpr char kInvitation[] = "invitation", kApplication[] = "application";

bool HasRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId);
void AddRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId, const std::string& comment);
// Deletes an open request. If there is none, the player is refused in the reply.
void TakeRequest(Request& request, const char* type, uint64_t guildId, uint64_t playerId);
// Deletes all open requests of a player who has joined a guild or was deleted.
void ForgetRequestsOf(Request& request, uint64_t playerId);
// Bots accept invitations, and guilds led by bots accept requests to join, if there is room.
void AnswerGuildRequests(Request& request);

}  // namespace world
