#include "master/summaries/guild_summaries.h"

#include "app/singleton.h"
#include "master/summaries/database_summary_container.h"
#include "net/call.h"

namespace master {
namespace {

struct HeldGuilds : app::Singleton<HeldGuilds> {
  DatabaseSummaryContainer<proto::GuildSummary> summaries;
};

}  // namespace

engine::Task<DatabaseGuildSummary::Summaries> DatabaseGuildSummary::GetAsync(std::vector<uint64_t> guildIds,
                                                                             bool isForceUpdate,
                                                                             net::RequestOption option) {
  std::vector<uint64_t> missing;
  for (const uint64_t id : guildIds)
    if (isForceUpdate || HeldGuilds::Instance().summaries.IsReacquire(id)) missing.push_back(id);
  if (!missing.empty()) {
    const net::Call<proto::GuildSummaryList> request =
        net::Post("/guild/summary/list", net::ApiParameter().AddEach("id", missing)).With(option);
    const auto reply = co_await request;
    for (const auto& guild : reply->guilds()) HeldGuilds::Instance().summaries.Add(guild.guild_id(), guild);
  }

  Summaries found;
  for (const uint64_t id : guildIds) found.push_back(HeldGuilds::Instance().summaries.Get(id));
  HeldGuilds::Instance().summaries.DiscardOldData();
  co_return found;
}

engine::Task<std::vector<GuildForListSummaryData>> DatabaseGuildSummary::GetSummariesAsync(
    std::vector<proto::GuildForList> guilds, bool isForceUpdate, net::RequestOption option) {
  std::vector<uint64_t> ids;
  for (const auto& guild : guilds) ids.push_back(guild.guild_id());
  const auto summaries = co_await GetAsync(ids, isForceUpdate, option);
  std::vector<GuildForListSummaryData> found;
  for (size_t i = 0; i < guilds.size(); ++i) found.push_back({std::move(guilds[i]), summaries[i]});
  co_return found;
}

}  // namespace master
