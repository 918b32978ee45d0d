// What screens show of guilds by their id. Answers come from what was fetched lately; the rest is asked in one request.

#pragma once

#include "engine/task/task.h"
#include "net/call.h"
#include "net/request_option.h"
#include "proto/guild.pb.h"

namespace master {

struct GuildForListSummaryData {
  proto::GuildForList guildForList;
  engine::CheckedShared<const proto::GuildSummary> guildSummary;  // null when the server doesn't know it
};

struct DatabaseGuildSummary {
  using Summaries = std::vector<engine::CheckedShared<const proto::GuildSummary>>;

  // One for each id, in their order; null for a guild that the server doesn't know.
  static engine::Task<Summaries> GetAsync(std::vector<uint64_t> guildIds, bool isForceUpdate = false,
                                          net::RequestOption option = net::RequestOption::Std);
  static engine::Task<std::vector<GuildForListSummaryData>> GetSummariesAsync(
      std::vector<proto::GuildForList> guilds, bool isForceUpdate = false,
      net::RequestOption option = net::RequestOption::Std);
};

// Sends a request whose reply lists `guilds` (recommendations, search results, requests, invitations) and joins each of
// them with its summary.
template <class Reply>
engine::Task<std::vector<GuildForListSummaryData>> WithGuildSummary(net::Call<Reply> request,
                                                                    bool isForceUpdate = false) {
  const auto list = co_await request;
  co_return co_await DatabaseGuildSummary::GetSummariesAsync({list->guilds().begin(), list->guilds().end()},
                                                             isForceUpdate);
}

}  // namespace master
