// For screens that show the player's guild while others change it.

#pragma once

#include "engine/rx/disposable.h"

namespace guild {

// Asks for the guild again when it may have changed; app::GuildContext has the replies. Who has been expelled is told
// so and led home.
rx::Disposable FollowOwnGuild();

}  // namespace guild
