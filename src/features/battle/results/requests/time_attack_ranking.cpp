/*
 * Loads rankings by clear time and keeps them by ranking id. SyncRanking requests the list, Create
 * joins it with the players' summaries, and GetRanking reads the stored result, so a sync for the
 * same id must finish first. The reward repository is separate: it turns the bands of the master
 * data into bonuses and stores nothing.
 */
#include "features/battle/results/requests/time_attack_ranking.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "net/api/ranking_api.h"

namespace battle {

// The list is taken by value because the coroutine still reads it after waiting for the summaries.
engine::Task<TimeAttackRanking> TimeAttackRanking::Create(proto::RankingList list, net::RequestOption option) {
  std::vector<uint64_t> ids;
  for (const auto& entry : list.list()) ids.push_back(entry.target());
  master::DatabasePlayerSummary::DiscardOwn();  // an older one would look wrong beside today's score
  const auto summaries =
      co_await master::DatabasePlayerSummary::GetAsync(std::move(ids), /*isForceUpdate=*/false, option);

  TimeAttackRanking ranking{list.player_rank(), list.player_score(), {}};
  for (const auto& entry : list.list()) {
    // Summaries are matched by position, so they must come back in the order of `ids`, one for
    // each. A shorter answer makes `at` throw instead of showing the wrong player.
    const auto index = static_cast<uint32_t>(ranking.players.size());
    ranking.players.push_back({index + 1, entry.target(), entry.score(), summaries.at(index)});
  }
  co_return ranking;
}

engine::Task<TimeAttackRanking> TimeAttackRankingRepository::SyncRanking(uint32_t contentsRankingId, bool useCache,
                                                                         net::RequestOption option) {
  constexpr uint32_t kLimit = 100, kPage = 1;
  if (!useCache || !cache.contains(contentsRankingId)) {
    const auto list = co_await net::ContentsRankingApi::ListAsync(contentsRankingId, kLimit, kPage).With(option);
    auto ranking = co_await TimeAttackRanking::Create(*list, option);
    // Both requests come before this write, so an exception in either leaves an older ranking in
    // place. With `useCache` false the id may already be present, and a plain insert would keep
    // the old value.
    cache.insert_or_assign(contentsRankingId, std::move(ranking));
  }
  co_return GetRanking(contentsRankingId);
}

// The reference points into the map. Adding other ids doesn't move it, but another sync of the
// same id overwrites the ranking behind it. SyncRanking returns a copy instead.
const TimeAttackRanking& TimeAttackRankingRepository::GetRanking(uint32_t contentsRankingId) const {
  const auto found = cache.find(contentsRankingId);
  if (found == cache.end())
    throw engine::InvalidOperation(engine::Format("Not synced ranking. id:{0}.", contentsRankingId));
  return found->second;
}

std::vector<TimeAttackRankingReward> TimeAttackRankingRewardRepository::Find(uint32_t rankingRewardId) {
  const auto bands = common::RankingRewardRepositoryByMaster::FindMapById(rankingRewardId);
  return Create(bands.value_or(common::RankingRewardMapDefinition()));
}

std::vector<TimeAttackRankingReward> TimeAttackRankingRewardRepository::Create(
    const common::RankingRewardMapDefinition& bands) {
  std::vector<TimeAttackRankingReward> rewards;
  for (const auto& band : bands) rewards.push_back({band.range, common::ToBonuses(*band.rewardGroup)});
  return rewards;
}

}  // namespace battle
