// Rewards for a total of mission points: those of a day, of an event, or all missions of an important group.

#pragma once

#include "features/goals/missions/rules/mission_data.h"

namespace goals {

// One threshold.
struct MissionRewardData {
  bool IsCompleted() const { return status == MissionStatus::Done; }
  bool IsBoost() const;
  bool IsCurrentDay() const;
  common::ReceiveBonus GetMissionRewards() const;

  MissionType type;
  uint32_t mstID;  // for important missions that of the group
  uint32_t count;  // the points needed
  uint32_t rewardGroupID;
  MissionStatus status;
  engine::DateTime acceptedAt;  // when the status was worked out
};

struct MissionRewardList {
  uint32_t GetMaxCount() const;  // 0 without thresholds

  uint32_t currentCount = 0;
  std::vector<MissionRewardData> list = {};
};

struct MissionRewardDataFactory {
  // `groupId` names the event mission group or the important group. Other kinds than these and Daily have no list.
  static MissionRewardList Create(MissionType type, const MissionList& missions, uint32_t groupId = 0);
};

}  // namespace goals
