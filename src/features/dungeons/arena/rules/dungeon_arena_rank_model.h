// The ranks that arena points lead through, and the stats that each of them raises.

#pragma once

#include <cstdint>
#include <vector>

#include "proto/enum_battle.pb.h"

namespace dungeons {

struct DungeonArenaRankBuffStatus {
  proto::TargetParam::Enum targetStatus;
  float statusValue;  // 0: none
};

struct DungeonArenaRankDetail {
  float StatusValue(proto::TargetParam::Enum status) const;
  float TotalBuffStatus() const;

  uint32_t rank;
  uint32_t requiredPoint;       // points from this rank to the next
  uint32_t totalRequiredPoint;  // total points at which the rank begins
  std::vector<DungeonArenaRankBuffStatus> buffStatusList;
};

class DungeonArenaRankModel {
 public:
  explicit DungeonArenaRankModel(uint32_t totalPoint);

  static std::vector<DungeonArenaRankDetail> CreateDetailList();  // by rank
  static uint32_t GetRankByPoint(uint64_t totalPoint);            // 0 without any ranks

  const std::vector<DungeonArenaRankDetail>& ArenaRankDetailList() const { return details; }
  const DungeonArenaRankDetail* NowArenaRankDetail() const;  // null without any ranks

  // The values of the rank gauge: points within the rank, and points that complete it. Equal at the top rank.
  uint32_t NowArenaRankPoint() const { return nowPoint; }
  uint32_t RequireArenaRankPoint() const { return requiredPoint; }

 private:
  std::vector<DungeonArenaRankDetail> details;
  size_t now = 0;
  uint32_t nowPoint = 0, requiredPoint = 1;
};

}  // namespace dungeons
