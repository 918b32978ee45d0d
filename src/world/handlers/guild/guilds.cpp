#include "world/handlers/guild/summaries.h"

#include "proto/guild.pb.h"
#include "world/routes.h"

namespace world {

const proto::GuildSummary* FindGuild(Request& request, uint64_t guildId) {
  const auto& guild = request.Shared<proto::GuildSummary>();
  if (guild.guild_id() == guildId) return &guild;
  const auto& others = request.Shared<proto::GuildSummaryList>().guilds();
  const auto found = std::ranges::find(others, guildId, &proto::GuildSummary::guild_id);
  return found == others.end() ? nullptr : &*found;
}

namespace {

proto::GuildSummaryList ListGuildSummaries(Request& request) {
  proto::GuildSummaryList reply;
  for (const uint64_t id : request.Ids("id")) {
    if (const auto* const guild = FindGuild(request, id)) *reply.add_guilds() = *guild;
  }
  return reply;
}

const Routes summaryRoutes = {{"/guild/summary/list", ListGuildSummaries}};

}  // namespace
}  // namespace world
