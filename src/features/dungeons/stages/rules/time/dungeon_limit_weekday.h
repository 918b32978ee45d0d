// The weekdays on which an area can be played.

#pragma once

#include <optional>
#include <vector>

#include "features/dungeons/stages/rules/time/dungeon_clock.h"

namespace dungeons {

class DungeonLimitWeekday {
 public:
  static DungeonLimitWeekday NoLimit() { return DungeonLimitWeekday(0); }
  // An area's `weekday`: the days on which it is closed, from Sunday 64 down to Saturday 1.
  explicit DungeonLimitWeekday(uint32_t closedDays) : closedDays(closedDays) {}

  bool IsLimited() const { return closedDays != 0; }
  bool HasDayOfWeek(engine::DayOfWeek day) const { return (closedDays & (64u >> static_cast<int>(day))) == 0; }
  bool IsPlayableToday() const;
  std::optional<engine::DayOfWeek> FirstPlayableDay() const;  // counted from Sunday

  // In how many dungeon days after `time` it is playable: 0 to 6, ascending.
  std::vector<int> GetAddDaysListToPlayableDate(engine::DateTime time) const;

 private:
  uint32_t closedDays;
  engine::TimeSpan resetTime = DailyResetTime();
};

}  // namespace dungeons
