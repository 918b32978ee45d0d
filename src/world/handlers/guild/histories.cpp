// The histories of all guilds. An entry's id contains the guild: 1000001 is the first entry of guild 1.

#include "world/handlers/guild/histories.h"

#include <ranges>

#include "app/clock/app_date_time.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "world/handlers/guild/guilds.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr uint64_t kIdsPerGuild = 1000000;

// The ids of guilds that players have founded are so large that the product exceeds 64 bits. It wraps around, and so
// does the difference.
bool IsOf(const proto::GuildHistory& entry, uint64_t guildId) {
  return entry.id() - guildId * kIdsPerGuild < kIdsPerGuild;
}

// The client sorts them by category.
proto::GuildHistoryList ListHistory(Request& request) {
  proto::GuildHistoryList reply;
  for (auto& entry : HistoryOf(request, GuildOfPlayer(request).id())) *reply.add_histories() = std::move(entry);
  return reply;
}

const Routes historyRoutes = {{"/guild/history/list", ListHistory}};

}  // namespace

std::vector<proto::GuildHistory> HistoryOf(Request& request, uint64_t guildId) {
  const auto& all = request.Shared<proto::GuildHistoryList>().histories();
  std::vector<proto::GuildHistory> entries;
  std::copy_if(all.rbegin(), all.rend(), std::back_inserter(entries),
               [=](const auto& entry) { return IsOf(entry, guildId); });
  return entries;
}

std::optional<engine::DateTime> FoundedAt(Request& request, uint64_t guildId) {
  for (const auto& entry : request.Shared<proto::GuildHistoryList>().histories() | std::views::reverse) {
    if (!IsOf(entry, guildId) || entry.master_id() != proto::GuildHistoryIdentityType::CreateGuild) continue;
    const auto date = app::AppDateTime::ParseDateTime(entry.created_at());
    return date <= request.Now() ? std::optional(date) : std::nullopt;
  }
  return std::nullopt;
}

proto::GuildHistory& AddHistory(Request& request, uint64_t guildId, proto::GuildHistoryIdentityType_Enum kind) {
  auto& all = *request.Shared<proto::GuildHistoryList>().mutable_histories();
  const auto last = std::find_if(all.rbegin(), all.rend(), [=](const auto& each) { return IsOf(each, guildId); });
  const uint64_t lastId = last == all.rend() ? guildId * kIdsPerGuild : last->id();
  MakeRoom(request, all, [=](const auto& each) {
    return IsOf(each, guildId) && each.master_id() != proto::GuildHistoryIdentityType::CreateGuild;
  });
  auto& entry = *all.Add();
  entry.set_id(lastId + 1);
  entry.set_master_id(kind);
  entry.set_created_at(request.Date());
  return entry;
}

}  // namespace world
