/*
 * Builds the list of point steps from master data and decides which step counts for a number of
 * points. The lookups search from the front and take the first step reached, so they rely on the
 * descending order that CreateList establishes. StateOf joins such a lookup with the player's
 * stored data to mark a single step, and IsReceivable puts the same question to the whole list.
 */
#include "features/dungeons/arena/rules/dungeon_arena_daily_reward.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/master_cache.h"
#include "master/queries/boosts.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/reward.pb.h"
#include "proto/enum_battle.pb.h"

namespace dungeons {

using common::BonusFactory;

master::RewardDeliveryType DungeonArenaDailyReward::DeliveryType() const {
  return master::GetRewardDeliveryType(rewardGroupId);
}

common::Bonuses DungeonArenaDailyReward::BoostedContentList() const {
  return BonusFactory::BoostBonuses(
      contentList,
      master::BoostMaster::GetBoostValueRate(app::StoredContext::Instance(), proto::BoostSourceMain::ArenaDailyReward));
}

DungeonArenaDailyRewardList DungeonArenaDailyRewardModel::CreateList() {
  DungeonArenaDailyRewardList list;
  for (const auto* row : master::ArenaPointRewardMaster::GetAll()) {
    list.push_back({row->id(), row->required_pt(), row->reward_group_id(),
                    BonusFactory::CreateListByGroupID(row->reward_group_id(), BonusFactory::ListType::Hatena)});
  }
  // Steps with equal points keep their master order, so the lookups settle on the same one each
  // time.
  std::ranges::stable_sort(list, std::greater(), &DungeonArenaDailyReward::requiredPoint);
  return list;
}

// With steps 300, 200 and 100, 250 points find 200. Zero points find nothing, as IsAchive refuses
// them even for a step that requires 0. The pointer leads into the list and is valid only as long
// as the list is.
const DungeonArenaDailyReward* DungeonArenaDailyRewardModel::FindRewardByDailyArenaPoint(
    const DungeonArenaDailyRewardList& list, uint32_t points) {
  const auto found = std::ranges::find_if(list, [points](const auto& reward) { return reward.IsAchive(points); });
  return found == list.end() ? nullptr : &*found;
}

const DungeonArenaDailyReward* DungeonArenaDailyRewardModel::FindNextReward(const DungeonArenaDailyRewardList& list,
                                                                            uint32_t points) {
  const auto reached = std::ranges::find_if(list, [points](const auto& reward) { return reward.IsAchive(points); });
  // With the same steps, 250 points give 300. With 50 none is reached, and the element before the
  // end is the lowest step, 100. An empty list has begin equal to end and gives null, so prev has
  // an element to go back to.
  return reached == list.begin() ? nullptr : &*std::prev(reached);
}

uint32_t DungeonArenaDailyRewardModel::FindActiveRewardIdByDailyArenaPoint(const DungeonArenaDailyRewardList& list,
                                                                           uint32_t points) {
  if (list.empty()) return 0;
  const auto* reached = FindRewardByDailyArenaPoint(list, points);
  return reached ? reached->id : list.back().id;
}

DungeonArenaDailyRewardModel::State DungeonArenaDailyRewardModel::StateOf(const DungeonArenaDailyReward& reward,
                                                                          const DungeonArenaDailyRewardList& list,
                                                                          const DungeonArenaUserData& player) {
  const auto& received = player.dailyReward;
  // After receipt, the points of that moment decide. If the reward was received at 150 and the
  // player now has 250, step 100 stays Received and 200 is Other.
  const uint32_t points = received.received ? received.dailyArenaPoint : player.dailyArenaPoint;
  if (FindActiveRewardIdByDailyArenaPoint(list, points) != reward.id) return State::Other;
  if (received.received) return State::Received;
  // Unearned can only be the lowest step, which is active while no step is reached.
  return reward.IsAchive(player.dailyArenaPoint) ? State::Receivable : State::Unearned;
}

bool DungeonArenaDailyRewardModel::IsReceivable(const DungeonArenaDailyRewardList& list,
                                                const DungeonArenaUserData& player) {
  return std::ranges::any_of(list,
                             [&](const auto& reward) { return StateOf(reward, list, player) == State::Receivable; });
}

}  // namespace dungeons
