// Which complete missions were announced on this device, so that each is announced once in its day or week.

#pragma once

#include <map>
#include <vector>

#include "features/goals/missions/rules/mission_type.h"

namespace goals {

class MissionNotifyManager {
 public:
  // Loads that player's entry; a damaged one starts empty.
  explicit MissionNotifyManager(uint64_t playerId);

  bool IsNotified(MissionType type, uint32_t id) const;
  // Another `groupId` of important missions drops those of the group before.
  void AddNotifiedMission(MissionType type, uint32_t id, uint32_t groupId);
  void Save() const;  // the entries of other players stay

 private:
  uint64_t playerId;
  std::map<MissionType, std::vector<uint32_t>> notified;
  uint32_t importantGroupId = 0;
};

}  // namespace goals
