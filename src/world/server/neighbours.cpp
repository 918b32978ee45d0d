#include "world/server/neighbours.h"

#include <algorithm>
#include <vector>

#include "engine/random/random.h"
#include "pmisc/guild.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/social.pb.h"
#include "proto/stored_data.pb.h"
#include "world/database.h"
#include "world/game_world.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/wars.h"
#include "world/handlers/social/friends.h"
#include "world/party/party_services.h"
#include "world/people.h"

namespace world {
namespace {

constexpr int kMostUnanswered = 5;  // requests of one kind

// Few bots have no guild, so the ordinary members of guilds without players look for another one, too. Some stay, as
// players meet these guilds in contests and wars.
bool LooksForGuild(Request& request, uint64_t bot) {
  constexpr uint32_t kFewestMembers = 3;
  const auto& own = request.DataOf(bot).guild_info();
  if (own.guild_id() == 0) return true;
  return own.guild_member_role() == proto::GuildMemberRole::Member && !IsPlayed(request, own.guild_id()) &&
         FindGuild(request, own.guild_id())->member_count() > kFewestMembers;
}

// Bots only apply to guilds that a player leads. In others every player is a deputy and would be asked again and again.
bool AppliesToGuild(Request& request, uint64_t bot, uint64_t playerId) {
  const auto& info = request.DataOf(playerId).guild_info();
  const uint64_t guildId = info.guild_id();
  const bool isOfficer = guildId != 0 && info.guild_member_role() != proto::GuildMemberRole::Member;
  if (!isOfficer || !IsLedByPlayer(request, guildId) || !LooksForGuild(request, bot) ||
      HasRequest(request, kApplication, guildId, bot))
    return false;
  const auto isWaiting = [guildId](const auto& open) {
    return open.type() == kApplication && open.guild_id() == guildId;
  };
  const auto& guild = *FindGuild(request, guildId);
  if (guild.member_count() >= guild.member_max_count() ||
      std::ranges::count_if(request.Shared<pmisc::GuildMemberRequestList>().list(), isWaiting) >= kMostUnanswered)
    return false;
  if (request.DataOf(bot).guild_info().guild_id() != 0) LeaveGuild(request, bot);
  AddRequest(request, kApplication, guildId, bot, request.DataOf(bot).player().comment());
  return true;
}

bool AsksForFriendship(Request& request, uint64_t bot, uint64_t playerId) {
  constexpr uint32_t kLeastLevel = 10;  // newcomers are busy with tutorials
  if (HighestJobLevel(request.DataOf(playerId)) < kLeastLevel) return false;
  const auto& relations = request.RecordsOf(playerId).Get<proto::PlayerOtherList>().others();
  const auto isWaiting = [](const auto& relation) { return relation.is_friend_approval() != 0; };
  return std::ranges::count_if(relations, isWaiting) < kMostUnanswered && AskForFriendship(request, bot, playerId);
}

}  // namespace

void Neighbours::Step(int64_t nowMs) {
  if (nowMs < next) return;
  next = nowMs + kPauseMs;
  for (const uint64_t playerId : world.Parties().Listening()) Approach(playerId);
}

bool Neighbours::Approach(uint64_t playerId) {
  bool isDone = false;
  world.Edit(playerId, [&](Request& request) {
    if (!request.World().database.FindPlayer(playerId)) return;  // was deleted, though their client still runs
    auto people = People(request);
    std::erase_if(people, [&](uint64_t id) { return !IsBot(request, id); });
    auto& random = engine::SharedRandom();
    for (size_t left = people.size(); left > 1; --left)
      std::swap(people[left - 1], people[static_cast<size_t>(random.Next(static_cast<int>(left)))]);

    for (const auto attempt : {AppliesToGuild, AsksForFriendship})
      isDone = isDone || std::ranges::any_of(people, [&](uint64_t bot) { return attempt(request, bot, playerId); });
  });
  return isDone;
}

}  // namespace world
