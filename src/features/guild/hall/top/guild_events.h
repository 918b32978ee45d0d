// One line of text for each current event of a guild: raids, its war and practice battles.

#pragma once

#include <string>

#include "engine/values/date_time.h"

namespace proto {
class GuildDetail;
}

namespace guild {

enum class GuildEvent { DungeonRaid, HolyBeastRaid, War, Practice };
inline constexpr size_t kGuildEvents = 4;

// For example "Bidding ends in 02:10:00". Empty if there is no such event.
std::string TextOf(GuildEvent event, const proto::GuildDetail& detail, engine::DateTime now);

}  // namespace guild
