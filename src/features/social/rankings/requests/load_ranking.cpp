#include "features/social/rankings/requests/load_ranking.h"

#include "net/api/ranking_api.h"
#include "pmaster/dungeon.pb.h"
#include "proto/dungeon.pb.h"

namespace social {

engine::Task<RankingData> LoadRankingAsync(const pmaster::Ranking& ranking) {
  return LoadRankingAsync(ranking.id(), ranking.limit(), IsGuildRanking(ranking));
}

engine::Task<RankingData> LoadRankingAsync(uint32_t rankingId, uint32_t limit, bool isOfGuilds) {
  const auto list = co_await net::RankingApi::ListAsync(rankingId, limit, 1);
  std::vector<uint64_t> ids;
  for (const proto::Ranking& entry : list->list()) ids.push_back(entry.target());
  if (isOfGuilds) co_return RankingData::OfGuilds(*list, co_await master::DatabaseGuildSummary::GetAsync(ids));
  master::DatabasePlayerSummary::DiscardOwn();  // an older one would look wrong beside today's score
  co_return RankingData::OfPlayers(*list, co_await master::DatabasePlayerSummary::GetAsync(ids));
}

}  // namespace social
