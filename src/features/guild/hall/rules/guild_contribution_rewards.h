// What a week's contribution is worth, from the master data: a band for each range of points.

#pragma once

#include "features/common/rewards/rules/reward_definitions.h"

namespace guild {

struct GuildContributionRewardRepositoryByMaster {
  static common::RankingRewardMapDefinition GetPersonalRewards();
  static common::RankingRewardMapDefinition GetGuildRewards();
};

}  // namespace guild
