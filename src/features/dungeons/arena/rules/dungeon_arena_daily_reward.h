// The daily reward: once a day the player receives that of the highest step that the day's points have reached.

#pragma once

#include "features/common/rewards/rules/bonus.h"
#include "features/dungeons/arena/rules/dungeon_arena_user_data.h"
#include "master/queries/rewards.h"

namespace dungeons {

struct DungeonArenaDailyReward {
  bool IsAchive(uint32_t points) const { return points != 0 && points >= requiredPoint; }
  master::RewardDeliveryType DeliveryType() const;
  common::Bonuses BoostedContentList() const;  // as it is paid now

  uint32_t id, requiredPoint, rewardGroupId;
  common::Bonuses contentList;
};

using DungeonArenaDailyRewardList = std::vector<DungeonArenaDailyReward>;

struct DungeonArenaDailyRewardModel {
  // The step that a player is at: marked, and received from.
  enum class State { Other, Unearned, Receivable, Received };

  static DungeonArenaDailyRewardList CreateList();  // the highest first
  static const DungeonArenaDailyReward* FindRewardByDailyArenaPoint(const DungeonArenaDailyRewardList& list,
                                                                    uint32_t points);
  // The lowest step that the points don't reach yet; null at the top.
  static const DungeonArenaDailyReward* FindNextReward(const DungeonArenaDailyRewardList& list, uint32_t points);
  // Before any points, the lowest step; 0 for an empty list.
  static uint32_t FindActiveRewardIdByDailyArenaPoint(const DungeonArenaDailyRewardList& list, uint32_t points);

  static State StateOf(const DungeonArenaDailyReward& reward, const DungeonArenaDailyRewardList& list,
                       const DungeonArenaUserData& player);
  static bool IsReceivable(const DungeonArenaDailyRewardList& list, const DungeonArenaUserData& player);
};

}  // namespace dungeons
