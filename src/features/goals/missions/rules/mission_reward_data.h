// Rewards for mission points: of a day, of an event, or for all missions of an important group.

#pragma once

#include "features/goals/missions/rules/mission_data.h"

namespace goals {

// A reward with the required points.
struct MissionRewardData {
  bool IsCompleted() const { return status == MissionStatus::Done; }
  bool IsBoost() const;
  bool IsCurrentDay() const;
  common::ReceiveBonus GetMissionRewards() const;

  MissionType type;
  uint32_t mstID;  // the group's id for important missions
  uint32_t count;  // the required points
  uint32_t rewardGroupID;
  MissionStatus status;
  engine::DateTime acceptedAt;  // the time when the status was calculated
};

struct MissionRewardList {
  uint32_t GetMaxCount() const;  // 0 if there are no rewards

  uint32_t currentCount = 0;
  std::vector<MissionRewardData> list = {};
};

struct MissionRewardDataFactory {
  // `groupId` is the event or important group. Other kinds than Daily, Event and Important have no rewards.
  static MissionRewardList Create(MissionType type, const MissionList& missions, uint32_t groupId = 0);
};

}  // namespace goals
