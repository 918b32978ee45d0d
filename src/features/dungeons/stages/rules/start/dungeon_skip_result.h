// The result of a skipped battle, whether it was paid with skip items or with a bought try.

#pragma once

#include <vector>

#include "proto/battle_result.pb.h"

namespace dungeons {

struct DungeonSkipResult {
  explicit DungeonSkipResult(const proto::BattleSkipResponse& response);  // treasure coins become a last reward
  explicit DungeonSkipResult(const proto::BattlePurchaseSkipResponse& response);

  std::vector<proto::RewardInfo> rewards;
  proto::BattleClearParam before, after;
};

}  // namespace dungeons
