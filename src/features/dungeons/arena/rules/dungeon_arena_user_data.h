// The player's arena record as it counts at a moment. Its daily and weekly points return to zero without any request.

#pragma once

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"

namespace puser {
class Arena;
}

namespace dungeons {

// Whether today's reward was received, and with how many points.
struct DungeonArenaDailyRewardReceivedInfo {
  bool operator==(const DungeonArenaDailyRewardReceivedInfo&) const = default;

  bool received = false;
  uint32_t dailyArenaPoint = 0;  // the day's points at that time
};

struct DungeonArenaUserData {
  DungeonArenaUserData() = default;
  DungeonArenaUserData(const puser::Arena& record, engine::DateTime now);
  static DungeonArenaUserData Now();
  // Emits the current values, then each change within a second.
  static rx::Observable<DungeonArenaUserData> Observe();

  bool operator==(const DungeonArenaUserData&) const = default;

  uint32_t totalArenaPoint = 0, dailyArenaPoint = 0, weeklyArenaPoint = 0;
  uint32_t maxConsecutiveWin = 0;
  DungeonArenaDailyRewardReceivedInfo dailyReward;
};

}  // namespace dungeons
