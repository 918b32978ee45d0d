// Summaries of guilds by id. Recent ones come from a cache, and one request fetches the rest.

#pragma once

#include "engine/task/task.h"
#include "net/call.h"
#include "net/request_option.h"
#include "proto/guild.pb.h"

namespace master {

struct GuildForListSummaryData {
  proto::GuildForList guildForList;
  engine::CheckedShared<const proto::GuildSummary> guildSummary;  // null if the server doesn't know the guild
};

struct DatabaseGuildSummary {
  using Summaries = std::vector<engine::CheckedShared<const proto::GuildSummary>>;

  // Returns a summary for each id, in the same order; null for unknown guilds.
  static engine::Task<Summaries> GetAsync(std::vector<uint64_t> guildIds, bool isForceUpdate = false,
                                          net::RequestOption option = net::RequestOption::Std);
  static engine::Task<std::vector<GuildForListSummaryData>> GetSummariesAsync(
      std::vector<proto::GuildForList> guilds, bool isForceUpdate = false,
      net::RequestOption option = net::RequestOption::Std);
};

// Sends a request whose reply lists `guilds`, such as search results or invitations, and adds a summary to each of
// them.
template <class Reply>
engine::Task<std::vector<GuildForListSummaryData>> WithGuildSummary(net::Call<Reply> request,
                                                                    bool isForceUpdate = false) {
  const auto list = co_await request;
  co_return co_await DatabaseGuildSummary::GetSummariesAsync({list->guilds().begin(), list->guilds().end()},
                                                             isForceUpdate);
}

}  // namespace master
