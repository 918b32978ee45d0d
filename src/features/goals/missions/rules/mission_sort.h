// The three slots for shared guild missions. The device remembers the slot of each mission for the week.

#pragma once

#include <array>

#include "features/goals/missions/rules/mission_data.h"

namespace goals {

class MissionSort {
 public:
  static constexpr size_t kMaxCount = 3;

  MissionSort();  // loads the slots; invalid data is ignored

  // Frees the slots of missions that aren't in `ids`, assigns free slots to new ones, and saves.
  void Set(const std::vector<uint32_t>& ids);
  int Get(uint32_t id) const;  // returns -1 if the mission has no slot

  // Returns the player's missions by slot. Empty slots are null.
  static MissionList SlotsOf(const MissionList& shared);

 private:
  std::array<uint32_t, kMaxCount> sortList{};  // mission ids; 0 is a free slot
  int64_t updateTime;
};

}  // namespace goals
