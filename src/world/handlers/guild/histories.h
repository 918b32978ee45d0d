#pragma once

#include <vector>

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

}  // namespace world
