#pragma once

#include <optional>
#include <vector>

#include "engine/values/date_time.h"

#include "world/request.h"

namespace proto {
class GuildHistory;
enum GuildHistoryIdentityType_Enum : int;
}  // namespace proto

namespace world {

// Returns a guild's history, the latest entry first.
std::vector<proto::GuildHistory> HistoryOf(Request& request, uint64_t guildId);
// Adds an entry with the present date. The caller fills the fields of its kind.
proto::GuildHistory& AddHistory(Request& request, uint64_t guildId, proto::GuildHistoryIdentityType_Enum kind);

// Returns the date of founding; none for the sample guilds.
std::optional<engine::DateTime> FoundedAt(Request& request, uint64_t guildId);

}  // namespace world
