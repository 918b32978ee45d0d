// The rewards for a week's contribution, from the master data: one reward for each range of points.

#pragma once

#include "features/common/rewards/rules/reward_definitions.h"

namespace guild {

struct GuildContributionRewardRepositoryByMaster {
  static common::RankingRewardMapDefinition GetPersonalRewards();
  static common::RankingRewardMapDefinition GetGuildRewards();
};

}  // namespace guild
