// Rankings by clear time and their reward tables, for the tower's time attack and the risk dungeon's events.

#pragma once

#include <map>

#include "engine/task/task.h"
#include "features/common/rewards/rules/reward_definitions.h"
#include "master/summaries/player_summaries.h"
#include "net/request_option.h"
#include "proto/dungeon.pb.h"

namespace battle {

struct TimeAttackRankingPlayer {
  uint32_t rank;  // its place in the list, whatever the times
  uint64_t playerId;
  uint64_t time;  // milliseconds
  master::DatabasePlayerSummary::Summary summary;
};

struct TimeAttackRanking {
  static engine::Task<TimeAttackRanking> Create(proto::RankingList list,
                                                net::RequestOption option = {});  // fetches the players' summaries

  uint32_t rank = 0;  // of the local player; 0: unranked
  uint32_t time = 0;
  std::vector<TimeAttackRankingPlayer> players;
};

// One for each screen; nothing expires.
class TimeAttackRankingRepository {
 public:
  // The first hundred players. A refused request stores nothing.
  engine::Task<TimeAttackRanking> SyncRanking(uint32_t contentsRankingId, bool useCache = true,
                                              net::RequestOption option = {});
  const TimeAttackRanking& GetRanking(uint32_t contentsRankingId) const;  // InvalidOperation before its sync

 private:
  std::map<uint32_t, TimeAttackRanking> cache;
};

struct TimeAttackRankingReward {
  common::RankingRewardRange range;
  common::Bonuses bonuses;
};

struct TimeAttackRankingRewardRepository {
  static std::vector<TimeAttackRankingReward> Find(uint32_t rankingRewardId);  // empty for an unknown id
  static std::vector<TimeAttackRankingReward> Create(const common::RankingRewardMapDefinition& bands);
};

}  // namespace battle
