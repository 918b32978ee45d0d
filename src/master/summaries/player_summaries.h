// Summaries of other players by id. Recent ones come from a cache, one request fetches the rest, and another one the
// players' guilds.
//
//   const auto friends = co_await WithPlayerSummary(FriendApi::ListAsync(false));

#pragma once

#include "engine/task/task.h"
#include "net/call.h"
#include "net/request_option.h"
#include "proto/common.pb.h"

namespace proto {
class GuildSummary;
}

namespace master {

struct PlayerSummaryData {
  engine::CheckedShared<const proto::PlayerSummary> player;  // null if the server doesn't know the player
  std::shared_ptr<const proto::GuildSummary> guild;          // never null; empty without a guild
  bool isPartyLeader = false;                                // set by the party's screens

  std::string JobName() const;
};

struct PlayerOtherSummaryData {
  proto::OtherPlayer otherPlayer;
  std::shared_ptr<PlayerSummaryData> summary;
};

struct DatabasePlayerSummary {
  using Summary = std::shared_ptr<PlayerSummaryData>;

  // Returns a summary for each id, in the same order; equal ids share one.
  static engine::Task<std::vector<Summary>> GetAsync(std::vector<uint64_t> playerIds, bool isForceUpdate = false,
                                                     net::RequestOption option = net::RequestOption::Std);
  static engine::Task<Summary> GetAsync(uint64_t playerId, bool isForceUpdate = false,
                                        net::RequestOption option = net::RequestOption::Std);
  // Leaves out players whom the server no longer knows.
  static engine::Task<std::vector<PlayerOtherSummaryData>> GetAsync(std::vector<proto::OtherPlayer> others,
                                                                    bool isForceUpdate = false,
                                                                    net::RequestOption option = {});
  // The player may have changed, so the next look-up asks for them again.
  static void DiscardOwn();
  // Takes in one that came with another reply.
  static void UpdateSummary(const proto::PlayerSummary& summary);
};

// Sends a request whose reply lists `others`, such as friends, blocked players or search results, and adds a summary to
// each of them.
template <class Reply>
engine::Task<std::vector<PlayerOtherSummaryData>> WithPlayerSummary(net::Call<Reply> request,
                                                                    net::RequestOption option = {}) {
  const auto list = co_await request.With(option);
  std::vector<proto::OtherPlayer> others(list->others().begin(), list->others().end());
  co_return co_await DatabasePlayerSummary::GetAsync(std::move(others), /*isForceUpdate=*/false, option);
}

}  // namespace master
