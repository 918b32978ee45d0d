// What the hub shows of the player's daily and main ("important") missions.

#pragma once

#include <cstdint>

namespace app {
class StoredContext;
}

namespace goals {

struct MissionSummary {
  static MissionSummary Of(const app::StoredContext& stored);

  int completeCount = 0;  // rewards that wait, of all kinds

  // The group of main missions in progress; 0 without one.
  uint32_t importantGroupId = 0;
  int importantCompleteCount = 0;
  int importantClearedCount = 0;  // whether or not the reward was received
  int importantCount = 0;
};

}  // namespace goals
