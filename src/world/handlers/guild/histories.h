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

// The latest first.
std::vector<proto::GuildHistory> HistoryOf(Request& request, uint64_t guildId);
// A new entry in a guild's history, with its date; the caller adds what its kind tells.
proto::GuildHistory& AddHistory(Request& request, uint64_t guildId, proto::GuildHistoryIdentityType_Enum kind);

// None for a guild that has been there from the beginning.
std::optional<engine::DateTime> FoundedAt(Request& request, uint64_t guildId);

}  // namespace world
