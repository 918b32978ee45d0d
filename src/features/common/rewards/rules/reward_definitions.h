// The rewards of reward groups and rankings, as plain definitions from the master data.

#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/checked.h"
#include "features/common/rewards/rules/bonus.h"
#include "master/queries/rewards.h"

namespace common {

struct RewardDefinition {
  uint32_t Kind() const;     // the number of a BonusType
  uint32_t Content() const;  // which item, equipment or rune
  uint32_t Quantity() const;
  uint32_t EquipmentEnhancement() const;
  bool IsProtection() const;
  master::RewardDeliveryType DeliveryType() const;

  const pmaster::Reward* reward;
  const pmaster::RewardGroup* groupRow;
};

using RewardGroupDefinition = std::vector<RewardDefinition>;

// Rewards that can't be shown are logged and left out.
Bonuses ToBonuses(const RewardGroupDefinition& group);

// The repository is made anew with each load of the master data.
class RewardRepositoryByMaster {
 public:
  // Returns null, with a warning, for id 0. A group without rows is empty.
  static engine::Checked<const RewardGroupDefinition> FindGroupById(uint32_t groupId);

 private:
  std::unordered_map<uint32_t, RewardGroupDefinition> rewardGroupsById;
};

struct RankingRewardRange {
  bool Contains(uint32_t rank) const { return top <= rank && rank <= bottom; }

  uint32_t top, bottom;  // the best and the worst rank
};

struct RankingRewardElementDefinition {
  RankingRewardRange range;
  const RewardGroupDefinition* rewardGroup;  // never null
};

// The bands of a ranking, by `seq_id`.
using RankingRewardMapDefinition = std::vector<RankingRewardElementDefinition>;

// The functions return none when no row has the id or type. Bands without a reward group or with an inverted range are
// left out.
struct RankingRewardRepositoryByMaster {
  static std::optional<RankingRewardMapDefinition> FindMapById(uint32_t mapId,
                                                               std::optional<uint32_t> rankingType = {});
  static std::optional<RankingRewardMapDefinition> FindMapByType(uint32_t rankingType);
};

}  // namespace common
