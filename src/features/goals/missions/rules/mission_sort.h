// The three slots of the guild's shared missions. A mission keeps its slot on this device for the week.

#pragma once

#include <array>

#include "features/goals/missions/rules/mission_data.h"

namespace goals {

class MissionSort {
 public:
  static constexpr size_t kMaxCount = 3;

  MissionSort();  // loads the slots; a damaged record leaves them free

  // Frees the slots of other ids, gives new ids the free slots as far as they go, and saves.
  void Set(const std::vector<uint32_t>& ids);
  int Get(uint32_t id) const;  // -1 without a slot

  // The missions that the player holds, by slot. An empty slot is null.
  static MissionList SlotsOf(const MissionList& shared);

 private:
  std::array<uint32_t, kMaxCount> sortList{};  // 0 is free
  int64_t updateTime;
};

}  // namespace goals
