/*
 * Joins the master rows of reward groups and rankings into definitions that point back at those
 * rows instead of copying them. Groups are built on first request and kept in the repository, and
 * ranking bands hold pointers to these kept groups. ToBonuses then turns a group into what the
 * screens show.
 */
#include "features/common/rewards/rules/reward_definitions.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/reward.pb.h"

namespace common {

uint32_t RewardDefinition::Kind() const { return reward->target_type(); }
uint32_t RewardDefinition::Content() const { return reward->target_id(); }
uint32_t RewardDefinition::Quantity() const { return reward->quantity(); }
uint32_t RewardDefinition::EquipmentEnhancement() const { return groupRow->enhancement(); }
bool RewardDefinition::IsProtection() const { return groupRow->is_protected() != 0; }
master::RewardDeliveryType RewardDefinition::DeliveryType() const { return master::GetRewardDeliveryType(*reward); }

Bonuses ToBonuses(const RewardGroupDefinition& group) {
  Bonuses bonuses;
  for (const auto& definition : group) {
    // The try block sits inside the loop, so one bad reward costs only itself. Errors other than
    // ArgumentError still reach the caller.
    try {
      bonuses.push_back(BonusFactory::Create(*definition.reward, *definition.groupRow));
    } catch (const engine::ArgumentError& error) {
      engine::LogError(error.what());
    }
  }
  return bonuses;
}

engine::Checked<const RewardGroupDefinition> RewardRepositoryByMaster::FindGroupById(uint32_t groupId) {
  if (groupId == 0) {
    engine::LogWarning(engine::Format("Invalid reward group id:{0}.", groupId));
    return nullptr;
  }
  auto& groups = master::MasterRepository::Derived<RewardRepositoryByMaster>().rewardGroupsById;
  const auto [entry, isNew] = groups.try_emplace(groupId);
  // References to the elements of an unordered_map survive later insertions, so pointers handed
  // out earlier stay valid while other groups are added.
  auto& group = entry->second;
  // A group without rows is kept too, so its id isn't looked up again.
  if (!isNew) return &group;

  for (const auto* row : master::MasterCache::GetRewardGroups(groupId)) {
    for (const auto* reward : master::MasterCache::GetRewards(row->reward_id())) group.push_back({reward, row});
  }
  return &group;
}

std::optional<RankingRewardMapDefinition> RankingRewardRepositoryByMaster::FindMapById(
    uint32_t mapId, std::optional<uint32_t> rankingType) {
  const auto rows = master::AllWith<&pmaster::RankingReward::id>(mapId);
  if (rows.empty()) return std::nullopt;

  RankingRewardMapDefinition bands;
  for (const auto* row : master::SortedBy<&pmaster::RankingReward::seq_id>(rows)) {
    // When the id has rows but this filter drops all of them, the result is an empty list, not
    // none.
    if (rankingType && row->ranking_type() != *rankingType) continue;
    const auto group = RewardRepositoryByMaster::FindGroupById(row->reward_group_id());
    if (!group) continue;
    // Rank 1 is the best, so `upper` is the smaller number: upper 1 and lower 3 cover ranks 1 to
    // 3, and equal numbers cover a single rank. Upper 10 with lower 5 is rejected.
    if (row->lower() < row->upper())
      engine::LogError(
          engine::Format("Ranking reward has an inverted range. id={0}, seq_id={1}.", mapId, row->seq_id()));
    else
      bands.push_back({{row->upper(), row->lower()}, group});
  }
  return bands;
}

// Takes the id of the first row with this type and then keeps only that id's rows of the same
// type. Rows of the type under another id aren't included.
std::optional<RankingRewardMapDefinition> RankingRewardRepositoryByMaster::FindMapByType(uint32_t rankingType) {
  const auto first = master::FirstWith<&pmaster::RankingReward::ranking_type>(rankingType);
  return first ? FindMapById(first->id(), rankingType) : std::nullopt;
}

}  // namespace common
