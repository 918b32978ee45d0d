/*
 * Follows the links from a reward group to its rewards and its delivery type. Lookups by group or
 * reward id go through MasterCache, whereas the search by target type and the one from a reward
 * back to its group filter the tables. The delivery type of a reward is that of a group containing
 * it.
 */
#include "master/queries/rewards.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/reward.pb.h"
#include "schema/enumeration.h"

namespace master {

using namespace pmaster;

Rows<RewardGroup> RewardGroupMaster::FindAllById(uint32_t id) { return MasterCache::GetRewardGroups(id); }

List<Reward> RewardMaster::FindAllByGroupId(uint32_t groupId) {
  List<Reward> all;
  for (const auto* group : MasterCache::GetRewardGroups(groupId)) {
    const auto rewards = MasterCache::GetRewards(group->reward_id());
    // Nothing is merged: a reward that two rows of the group name appears twice in the result.
    all.insert(all.end(), rewards.begin(), rewards.end());
  }
  return all;
}
RowPtr<Reward> RewardMaster::FindRewardByPk(uint32_t id, uint32_t seqId) {
  return First(MasterCache::GetRewards(id), [seqId](const auto& reward) { return reward.seq_id() == seqId; });
}
RowPtr<RewardConfig> RewardMaster::FindRewardConfigByGroupID(uint32_t groupId) {
  return MasterCache::GetRewardConfig(groupId);
}
Rows<Reward> RewardMaster::FindAll(uint32_t targetType) { return AllWith<&Reward::target_type>(targetType); }

RewardDeliveryType GetRewardDeliveryType(uint32_t rewardGroupId) {
  const auto config = MasterCache::GetRewardConfig(rewardGroupId);
  return config ? schema::Known<RewardDeliveryType>(config->delivery_type()) : RewardDeliveryType::None;
}
// Reads the config itself because the overload for an id returns None both for a missing config
// and for a stored None; only the missing one is logged here.
RewardDeliveryType GetRewardDeliveryType(const RewardGroup& row) {
  if (const auto config = MasterCache::GetRewardConfig(row.id()))
    return schema::Known<RewardDeliveryType>(config->delivery_type());
  engine::LogError(engine::Format("Master reward_config (reward_group_id={0}) not found.", row.id()));
  return RewardDeliveryType::None;
}
RewardDeliveryType GetRewardDeliveryType(const Reward& reward) {
  // A reward listed by several groups takes its delivery type from the first one found.
  if (const auto group = FirstWith<&RewardGroup::reward_id>(reward.id())) return GetRewardDeliveryType(*group);
  engine::LogError(engine::Format("Master reward_group(reward_id={0}).", reward.id()));
  return RewardDeliveryType::None;
}

}  // namespace master
