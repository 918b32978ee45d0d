// Rankings by clear time with their rewards, for the tower's time attack and the events of the risk dungeon.

#pragma once

#include <map>

#include "engine/task/task.h"
#include "features/common/rewards/rules/reward_definitions.h"
#include "master/summaries/player_summaries.h"
#include "net/request_option.h"
#include "proto/dungeon.pb.h"

namespace battle {

struct TimeAttackRankingPlayer {
  uint32_t rank;  // the position in the list, even for equal times
  uint64_t playerId;
  uint64_t time;  // in milliseconds
  master::DatabasePlayerSummary::Summary summary;
};

struct TimeAttackRanking {
  // Also requests the summaries of the players.
  static engine::Task<TimeAttackRanking> Create(proto::RankingList list, net::RequestOption option = {});

  uint32_t rank = 0;  // the local player's rank, or 0
  uint32_t time = 0;
  std::vector<TimeAttackRankingPlayer> players;
};

// Create one for each screen, because its cache never expires.
class TimeAttackRankingRepository {
 public:
  // Requests the first hundred players. A failed request doesn't change the cache.
  engine::Task<TimeAttackRanking> SyncRanking(uint32_t contentsRankingId, bool useCache = true,
                                              net::RequestOption option = {});
  const TimeAttackRanking& GetRanking(uint32_t contentsRankingId) const;  // throws InvalidOperation before SyncRanking

 private:
  std::map<uint32_t, TimeAttackRanking> cache;
};

struct TimeAttackRankingReward {
  common::RankingRewardRange range;
  common::Bonuses bonuses;
};

struct TimeAttackRankingRewardRepository {
  static std::vector<TimeAttackRankingReward> Find(uint32_t rankingRewardId);  // returns nothing for an unknown id
  static std::vector<TimeAttackRankingReward> Create(const common::RankingRewardMapDefinition& bands);
};

}  // namespace battle
