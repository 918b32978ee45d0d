// The player's place in a guild, and the ways from and to its screens.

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
  // As the server told it last; empty before that. Screens follow it by ObserveOwnGuild().
  static engine::CheckedShared<const proto::GuildDetail> OwnGuild();

  // To the top screen of a guild, the player's own or another. 0 leads nowhere.
  static void JumpGuild(uint64_t guildId);
};

}  // namespace guild
