#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "app/clock/app_date_time.h"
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

// Removes a guild's oldest entries before another one is added, so that the records don't grow without end. The latest
// 200 are kept, and those of the last week, which count for weekly rewards and limits.
template <class Entries>
void MakeRoom(Request& request, Entries& entries, const auto& isOfGuild) {
  constexpr ptrdiff_t kKept = 200;
  const auto weekAgo = request.Now().AddDays(-7);
  auto surplus = std::ranges::count_if(entries, isOfGuild) + 1 - kKept;
  for (auto entry = entries.begin(); surplus > 0 && entry != entries.end();) {
    const bool isOld = isOfGuild(*entry) && app::AppDateTime::ParseDateTime(entry->created_at()) < weekAgo;
    entry = isOld ? entries.erase(entry) : std::next(entry);
    surplus -= isOld;
  }
}

// Returns the date of founding; none for the sample guilds, and if the machine's clock was ahead then.
std::optional<engine::DateTime> FoundedAt(Request& request, uint64_t guildId);

}  // namespace world
