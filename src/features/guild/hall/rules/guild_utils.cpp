/*
 * Answers questions about the player's own guild from stored data and the guild context, and opens
 * guild screens. OwnGuildId gives 0 for a player without guild information, and JumpGuild builds
 * on that value.
 */
#include "features/guild/hall/rules/guild_utils.h"

#include "app/context/guild_context.h"
#include "app/stored_data/stored_context.h"
#include "features/guild/hall/rules/guild_args.h"
#include "schema/enumeration.h"

namespace guild {

uint64_t GuildUtils::OwnGuildId() {
  const auto info = app::StoredContext::Instance().Get<proto::GuildInfo>();
  return info ? info->guild_id() : 0;
}

net::GuildMemberType GuildUtils::OwnRole() {
  // Has no fallback for missing guild information, unlike OwnGuildId. Call this, and May(), only
  // while the information is stored.
  return schema::Known<net::GuildMemberType>(
      app::StoredContext::Instance().Get<proto::GuildInfo>()->guild_member_role());
}

engine::CheckedShared<const proto::GuildDetail> GuildUtils::OwnGuild() {
  return app::GuildContext::Instance().GuildDetail();
}

void GuildUtils::JumpGuild(uint64_t guildId) {
  // Must come first: for a player without a guild, OwnGuildId is 0 too, and the comparison below
  // would open the joined guild's screen.
  if (guildId == 0) return;
  if (guildId == OwnGuildId())
    scene::Transition::Jump("guild_joined_top", std::make_shared<GuildJoinedTopArgs>());
  else
    scene::Transition::Jump("guild_notjoined_top", std::make_shared<GuildNotJoinedTopArgs>(guildId));
}

}  // namespace guild
