// When a content or an area is open: its next windows, computed once from daily hours and a weekday limit.

#pragma once

#include <span>
#include <vector>

#include "features/dungeons/stages/rules/time/dungeon_limit_weekday.h"
#include "master/master_data.h"

namespace pmaster {
class PlayableTime;
}

namespace dungeons {

// Both ends are included.
struct TimeWindow {
  bool Contains(engine::DateTime time) const { return start <= time && time <= end; }
  bool operator==(const TimeWindow&) const = default;

  engine::DateTime start, end;
};

// Times of day. An end at or before the start is on the next day.
struct DailyHours {
  static DailyHours Parse(std::string_view start, std::string_view end);
  TimeWindow On(engine::DateTime date) const;

  engine::TimeSpan start, end;
};

class DungeonTimer {
 public:
  using Limit = DungeonLimitWeekday;

  DungeonTimer() = default;  // always open
  explicit DungeonTimer(master::Rows<pmaster::PlayableTime> rows, const Limit& limit = Limit::NoLimit());
  explicit DungeonTimer(std::span<const DailyHours> hours, const Limit& limit = Limit::NoLimit());
  explicit DungeonTimer(std::vector<TimeWindow> windows) : windows(std::move(windows)) {}

  // Whether it is within the hours now. The limit's weekdays are calendar days here.
  static bool IsInPlayableTime(const Limit& limit, const DailyHours& hours);

  const std::vector<TimeWindow>& PlayableDateTimeList() const { return windows; }  // empty when it is always open
  bool IsInTime() const;
  TimeWindow GetCurrentPlayableTime() const;  // outside the windows, the earliest date twice

  // The time until the open window ends or the next one starts, and that date; zero and now if there is none.
  engine::TimeSpan RemainTime() const;
  engine::DateTime NearestRemainDate() const;

 private:
  const TimeWindow* WindowAt(engine::DateTime time) const;

  std::vector<TimeWindow> windows;
};

}  // namespace dungeons
