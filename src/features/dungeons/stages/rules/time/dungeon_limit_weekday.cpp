/*
 * Tests dungeon days against the mask of closed weekdays. With a reset at 04:00, Monday 03:00
 * still counts as Sunday.
 */
#include "features/dungeons/stages/rules/time/dungeon_limit_weekday.h"

#include "app/clock/app_date_time.h"

namespace dungeons {

bool DungeonLimitWeekday::IsPlayableToday() const {
  return HasDayOfWeek(DungeonDate(app::AppDateTime::Now(), resetTime).DayOfWeek());
}

// Empty when all seven days are closed.
std::optional<engine::DayOfWeek> DungeonLimitWeekday::FirstPlayableDay() const {
  for (int day = 0; day < 7; ++day) {
    if (HasDayOfWeek(engine::DayOfWeek(day))) return engine::DayOfWeek(day);
  }
  return {};
}

std::vector<int> DungeonLimitWeekday::GetAddDaysListToPlayableDate(engine::DateTime time) const {
  const auto today = DungeonDate(time, resetTime);
  std::vector<int> offsets;
  // Offset 0 is the current dungeon day. With only Saturday closed, a Friday gives 0, 2, 3, 4, 5
  // and 6.
  for (int offset = 0; offset < 7; ++offset) {
    if (HasDayOfWeek(today.AddDays(offset).DayOfWeek())) offsets.push_back(offset);
  }
  return offsets;
}

}  // namespace dungeons
