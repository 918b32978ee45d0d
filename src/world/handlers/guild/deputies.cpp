#include "world/handlers/guild/deputies.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "net/api/guild_api.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/handlers/social/player_summaries.h"
#include "world/notices.h"
#include "world/people.h"
#include "world/periods.h"

namespace world {
namespace {

using app::AppDateTime;
using Role = proto::GuildMemberRole;

// Returns whether a player in the guild meets a condition for their role and id.
template <class Test>
bool HasPlayer(Request& request, uint64_t guildId, Test test) {
  return std::ranges::any_of(MemberIds(request, guildId), [&](uint64_t id) {
    return !IsBot(request, id) && test(request.DataOf(id).guild_info().guild_member_role(), id);
  });
}

bool WasHereLately(Request& request, uint64_t playerId) {
  const auto last = AppDateTime::TryParseDateTime(SummaryOf(request, playerId).login_at());
  return last && request.Now() < last->AddDays(7);
}

}  // namespace

bool IsLedByPlayer(Request& request, uint64_t guildId) {
  return HasPlayer(request, guildId, [](uint32_t role, uint64_t) { return role == Role::Master; });
}

bool IsUpToPlayers(Request& request, uint64_t guildId, guild::GuildRight right) {
  return HasPlayer(request, guildId, [&](uint32_t role, uint64_t id) {
    return guild::HasRight(static_cast<net::GuildMemberType>(role), right) &&
           (role == Role::Master || WasHereLately(request, id));
  });
}

void AppointDeputy(Request& request) {
  const uint64_t self = request.PlayerId();
  auto& guild = GuildOfPlayer(request);
  if (request.Data().guild_info().guild_member_role() != Role::Member || IsLedByPlayer(request, guild.id())) return;

  auto& joinedAt = *request.Private<pmisc::GuildMember>().mutable_last_joined_at();
  auto& appointedAt = *request.Private<proto::GuildHistory>().mutable_created_at();  // is kept when the player resigns
  for (auto* const date : {&joinedAt, &appointedAt}) LimitDate(request, *date);
  const auto joined = JoinedAt(request, self);
  const auto appointed = AppDateTime::TryParseDateTime(appointedAt);
  if (app::IsSameAppdate(joined, request.Now()) || (appointed && joined <= *appointed)) return;

  appointedAt = request.Date();
  SetGuildRole(request, self, Role::SubMaster);
  AddHistory(request, guild.id(), proto::GuildHistoryIdentityType::SetSubMaster)
      .set_player_name_1(request.Player().nickname());
  TellOf(request, proto::PushNotificationGenericType::GuildSubMaster, self, self);
  // Unless the guild has chosen a setting, only the leader may reset its dungeons, and bots never do.
  if (guild.dungeon_reset_type() == 0)
    guild.set_dungeon_reset_type(static_cast<uint32_t>(net::DungeonGuildDungeonResetPermission::MasterAndSubMaster));
}

bool IsNewDeputy(Request& request, uint64_t playerId) {
  constexpr int kDays = 7;
  const auto& info = request.DataOf(playerId).guild_info();
  return info.guild_member_role() == Role::SubMaster && !IsLedByPlayer(request, info.guild_id()) &&
         request.Now() < JoinedAt(request, playerId).AddDays(kDays);
}

}  // namespace world
