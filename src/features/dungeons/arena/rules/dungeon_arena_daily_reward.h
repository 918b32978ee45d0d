// The daily reward: once a day the player receives that of the highest step that the day's points have reached.

#pragma once

#include "features/common/rewards/rules/bonus.h"
#include "features/dungeons/arena/rules/dungeon_arena_user_data.h"
#include "master/queries/rewards.h"

namespace dungeons {

struct DungeonArenaDailyReward {
  bool IsAchive(uint32_t points) const { return points != 0 && points >= requiredPoint; }
  master::RewardDeliveryType DeliveryType() const;
  common::Bonuses BoostedContentList() const;  // with the boosts that run now

  uint32_t id, requiredPoint, rewardGroupId;
  common::Bonuses contentList;
};

using DungeonArenaDailyRewardList = std::vector<DungeonArenaDailyReward>;

struct DungeonArenaDailyRewardModel {
  // How the reward list marks a step. Only the highest step that the player has reached can be received.
  enum class State { Other, Unearned, Receivable, Received };

  static DungeonArenaDailyRewardList CreateList();  // the highest first
  static const DungeonArenaDailyReward* FindRewardByDailyArenaPoint(const DungeonArenaDailyRewardList& list,
                                                                    uint32_t points);
  // The lowest step that the points don't reach yet; null at the top.
  static const DungeonArenaDailyReward* FindNextReward(const DungeonArenaDailyRewardList& list, uint32_t points);
  // The step that the list marks as current; the lowest one before the player has any points. 0 for an empty list.
  static uint32_t FindActiveRewardIdByDailyArenaPoint(const DungeonArenaDailyRewardList& list, uint32_t points);

  static State StateOf(const DungeonArenaDailyReward& reward, const DungeonArenaDailyRewardList& list,
                       const DungeonArenaUserData& player);
  static bool IsReceivable(const DungeonArenaDailyRewardList& list, const DungeonArenaUserData& player);
};

}  // namespace dungeons
