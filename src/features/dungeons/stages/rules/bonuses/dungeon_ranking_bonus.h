// The rewards for a range of ranks in a ranked stage.

#pragma once

#include "features/common/rewards/rules/receive_bonus.h"

namespace pmaster {
class RankingReward;
}

namespace dungeons {

struct DungeonRankingBonus {
  static DungeonRankingBonus Of(const pmaster::RankingReward& row);

  std::string RankingRangeString() const;  // "1", "4 ～ 10"

  uint32_t upperRank, lowerRank;  // the best and the worst
  common::ReceiveBonus receiveBonus;
};

}  // namespace dungeons
