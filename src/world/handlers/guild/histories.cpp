// What has happened in the guilds. An entry's id tells whose it is: 1000001 is the first of guild 1.

#include "world/handlers/guild/histories.h"

#include "proto/guild.pb.h"
#include "world/handlers/guild/guilds.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr uint64_t kIdsPerGuild = 1000000;

// The latest first. The client sorts them by category.
proto::GuildHistoryList ListHistory(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  const auto& all = request.Shared<proto::GuildHistoryList>().histories();
  proto::GuildHistoryList reply;
  for (auto entry = all.rbegin(); entry != all.rend(); ++entry)
    if (entry->id() / kIdsPerGuild == guildId) *reply.add_histories() = *entry;
  return reply;
}

const Routes historyRoutes = {{"/guild/history/list", ListHistory}};

}  // namespace

proto::GuildHistory& AddHistory(Request& request, uint64_t guildId, proto::GuildHistoryIdentityType_Enum kind) {
  auto& all = request.Shared<proto::GuildHistoryList>();
  auto& entry = *all.add_histories();
  entry.set_id(guildId * kIdsPerGuild + static_cast<uint64_t>(all.histories_size()));
  entry.set_master_id(kind);
  entry.set_created_at(request.Date());
  return entry;
}

}  // namespace world
