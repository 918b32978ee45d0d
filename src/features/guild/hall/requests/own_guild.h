// The player's guild, which its members change at any time. A screen that shows it needs one line:
//
//   subscriptions << guild::ObserveOwnGuild().Subscribe([this](const auto& guild) { Show(*guild); });
//
// Requests that change the guild end in `.Do(GuildHasChanged)` (net/api/guild_api.h); nobody asks again by hand.

#pragma once

#include <functional>

#include "app/context/guild_context.h"
#include "net/api/guild_api.h"

namespace guild {

using OwnGuildPtr = app::GuildContext::Detail;

// Emits the latest known detail at once, then each change, also by other members. While a screen is subscribed, the
// client requests the detail after each request that changes the guild, after notices and refusals, and every 30
// seconds. A player who isn't in a guild, or was expelled, sees a message and is led home.
rx::Observable<OwnGuildPtr> ObserveOwnGuild();

// Runs `reload` after each change, for lists that have a request of their own, such as the members. See
// ui::FollowOthers().
rx::Disposable FollowOwnGuild(std::function<engine::Task<>()> reload);

// Requests the present detail: for screens that can't open without it, and for steps that need the result of the last
// request. Without a guild the player sees a message and is led home, and the caller is cancelled. `request` is a call
// that replies with the player's guild.
engine::Task<OwnGuildPtr> LoadOwnGuild(net::Call<proto::GuildDetail> request = net::GuildApi::DetailAsync());

}  // namespace guild
