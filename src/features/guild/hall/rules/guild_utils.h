// The player's guild and role, and the way to a guild's screen.

#pragma once

#include "engine/checked.h"
#include "features/guild/members/rules/guild_rights.h"
#include "net/api/enumerations.h"
#include "scene/navigation/transition.h"

namespace proto {
class GuildDetail;
}

namespace guild {

struct GuildUtils {
  static uint64_t OwnGuildId();  // 0: none
  static net::GuildMemberType OwnRole();
  static bool May(GuildRight right) { return HasRight(OwnRole(), right); }
  // The latest reply, empty before the first one. Screens follow it with ObserveOwnGuild().
  static engine::CheckedShared<const proto::GuildDetail> OwnGuild();

  // Opens the top screen of a guild, the player's own or another. 0 does nothing.
  static void JumpGuild(uint64_t guildId);
};

}  // namespace guild
