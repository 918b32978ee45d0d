// What is going on in a guild at this moment, each in one line: raids, its war and its practice matches.

#pragma once

#include <string>

#include "engine/values/date_time.h"

namespace proto {
class GuildDetail;
}

namespace guild {

enum class GuildEvent { DungeonRaid, HolyBeastRaid, War, Practice };
inline constexpr size_t kGuildEvents = 4;

// "Bidding ends in 02:10:00". Empty while there is nothing to say.
std::string TextOf(GuildEvent event, const proto::GuildDetail& detail, engine::DateTime now);

}  // namespace guild
