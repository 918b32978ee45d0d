#include "master/summaries/player_summaries.h"

#include "app/singleton.h"
#include "app/stored_data/stored_context.h"
#include "master/look_up.h"
#include "master/summaries/database_summary_container.h"
#include "master/summaries/guild_summaries.h"
#include "net/call.h"
#include "pmaster/job.pb.h"
#include "proto/player.pb.h"
#include "puser/player.pb.h"

namespace master {
namespace {

using engine::Task;
using net::RequestOption;
using proto::PlayerSummary;
using Summary = DatabasePlayerSummary::Summary;

struct HeldPlayers : app::Singleton<HeldPlayers> {
  DatabaseSummaryContainer<PlayerSummary> summaries;
};

bool HasGuild(const Summary& summary) { return summary->player && summary->player->guild_id() != 0; }

Task<> AttachGuilds(std::vector<Summary> players, bool isForceUpdate, RequestOption option) {
  std::erase_if(players, [](const auto& player) { return !HasGuild(player); });
  if (players.empty()) co_return;
  std::vector<uint64_t> ids;
  for (const auto& player : players) ids.push_back(player->player->guild_id());
  const auto guilds = co_await DatabaseGuildSummary::GetAsync(ids, isForceUpdate, option);
  for (size_t i = 0; i < players.size(); ++i)
    if (guilds[i]) players[i]->guild = guilds[i];
}

}  // namespace

std::string PlayerSummaryData::JobName() const {
  const auto job = player ? Find<pmaster::Job>(player->job_id()) : nullptr;
  return job ? MasterUtil::GetText(job->text_name()) : "";
}

Task<std::vector<Summary>> DatabasePlayerSummary::GetAsync(std::vector<uint64_t> playerIds, bool isForceUpdate,
                                                           RequestOption option) {
  static const auto noGuild = std::make_shared<const proto::GuildSummary>();
  std::unordered_map<uint64_t, Summary> byId;
  std::vector<Summary> found, distinct;
  std::vector<uint64_t> missing;
  for (const uint64_t id : playerIds) {
    auto& summary = byId[id];
    if (!summary) {
      summary = std::make_shared<PlayerSummaryData>(PlayerSummaryData{.guild = noGuild});
      distinct.push_back(summary);
      if (isForceUpdate || HeldPlayers::Instance().summaries.IsReacquire(id))
        missing.push_back(id);
      else
        summary->player = HeldPlayers::Instance().summaries.Get(id);
    }
    found.push_back(summary);
  }

  if (!missing.empty()) {
    const net::Call<proto::PlayerSummaryList> request =
        net::Post("/player/summary/list", net::ApiParameter().AddEach("player_id", missing)).With(option);
    const auto reply = co_await request;
    for (const auto& player : reply->players()) {
      UpdateSummary(player);
      const auto asked = byId.find(player.player_id());
      if (asked != byId.end()) asked->second->player = HeldPlayers::Instance().summaries.Get(player.player_id());
    }
  }

  co_await AttachGuilds(distinct, isForceUpdate, option);
  HeldPlayers::Instance().summaries.DiscardOldData();
  co_return found;
}

Task<Summary> DatabasePlayerSummary::GetAsync(uint64_t playerId, bool isForceUpdate, RequestOption option) {
  const auto found = co_await GetAsync(std::vector<uint64_t>(1, playerId), isForceUpdate, option);
  co_return found.front();
}

Task<std::vector<PlayerOtherSummaryData>> DatabasePlayerSummary::GetAsync(std::vector<proto::OtherPlayer> others,
                                                                          bool isForceUpdate, RequestOption option) {
  std::vector<uint64_t> ids;
  for (const auto& other : others) ids.push_back(other.player_id());
  const auto summaries = co_await GetAsync(ids, isForceUpdate, option);
  std::vector<PlayerOtherSummaryData> found;
  for (size_t i = 0; i < others.size(); ++i)
    if (summaries[i]->player) found.push_back({std::move(others[i]), summaries[i]});
  co_return found;
}

void DatabasePlayerSummary::DiscardOwn() {
  HeldPlayers::Instance().summaries.Remove(app::StoredContext::Instance().Get<puser::Player>()->id());
}

void DatabasePlayerSummary::UpdateSummary(const PlayerSummary& summary) {
  HeldPlayers::Instance().summaries.Add(summary.player_id(), summary);
}

}  // namespace master
