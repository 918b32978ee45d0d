// Remembers on the device which completed missions were announced, so that each is announced only once per period.

#pragma once

#include <map>
#include <vector>

#include "features/goals/missions/rules/mission_type.h"

namespace goals {

class MissionNotifyManager {
 public:
  // Loads the player's record. Invalid data is ignored.
  explicit MissionNotifyManager(uint64_t playerId);

  bool IsNotified(MissionType type, uint32_t id) const;
  // A new `groupId` of important missions discards those of the previous group.
  void AddNotifiedMission(MissionType type, uint32_t id, uint32_t groupId);
  void Save() const;  // keeps the records of other players

 private:
  uint64_t playerId;
  std::map<MissionType, std::vector<uint32_t>> notified;
  uint32_t importantGroupId = 0;
};

}  // namespace goals
