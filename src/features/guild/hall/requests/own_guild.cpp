#include "features/guild/hall/requests/own_guild.h"

#include "features/guild/hall/rules/guild_utils.h"
#include "net/api/guild_api.h"
#include "ui/messages/follow_others.h"

namespace guild {
namespace {

engine::Task<> ReloadOwnGuild() {
  if (GuildUtils::OwnGuildId() == 0) co_return;  // whoever leaves of their own accord is being told so
  GuildUtils::IsInGuildOrLeaves(*co_await net::GuildApi::DetailAsync().InBackground());
}

}  // namespace

rx::Disposable FollowOwnGuild() { return ui::FollowOthers(&ReloadOwnGuild); }

}  // namespace guild
