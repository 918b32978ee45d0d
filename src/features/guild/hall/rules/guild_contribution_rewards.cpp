/*
 * Builds the reward bands for personal and guild contributions by joining each master row's range
 * of points with its reward group. Both public methods use the same template and differ only in
 * the table they read; the rows' order is kept.
 */
#include "features/guild/hall/rules/guild_contribution_rewards.h"

#include "master/master_repository.h"
#include "pmaster/guild.pb.h"

namespace guild {
namespace {

template <class Row>
common::RankingRewardMapDefinition BandsOf() {
  common::RankingRewardMapDefinition bands;
  for (const auto* row : master::MasterRepository::Data().GetOrEmpty<Row>()) {
    const auto group = common::RewardRepositoryByMaster::FindGroupById(row->reward_group_id());
    // A row whose group isn't found gets no band, so its range is missing from the result.
    if (group) bands.push_back({{row->lower(), row->upper()}, &*group});
  }
  return bands;
}

}  // namespace

common::RankingRewardMapDefinition GuildContributionRewardRepositoryByMaster::GetPersonalRewards() {
  return BandsOf<pmaster::GuildContributionRewardPersonal>();
}

common::RankingRewardMapDefinition GuildContributionRewardRepositoryByMaster::GetGuildRewards() {
  return BandsOf<pmaster::GuildContributionRewardGuild>();
}

}  // namespace guild
