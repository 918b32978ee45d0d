/*
 * Turns daily hours and a weekday limit into dated windows, from which the other methods answer.
 * The constructor picks the open dates, puts the hours on them, joins windows that touch and drops
 * them all if they never close. An empty list therefore means always open, which IsInTime checks
 * before looking for a window. The list does not move on with the clock.
 */
#include "features/dungeons/stages/rules/time/dungeon_timer.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "pmaster/area.pb.h"
#include "schema/each_row.h"

namespace dungeons {

using app::AppDateTime;

namespace {

// Counted before joining: two sets of hours a day without a limit reach into the fourth day.
constexpr size_t kMaxWindows = 7;

std::vector<DailyHours> HoursOf(master::Rows<pmaster::PlayableTime> rows) {
  return schema::MakeEach(rows, [](const auto* row) { return DailyHours::Parse(row->start_time(), row->end_time()); });
}

// Each window is compared only with the one before it, so the order matters: 10:00 to 12:00, then
// 12:00 to 14:00, becomes one window, and a countdown runs to 14:00.
std::vector<TimeWindow> JoinAdjacent(const std::vector<TimeWindow>& windows) {
  std::vector<TimeWindow> joined;
  for (const auto& window : windows) {
    if (!joined.empty() && joined.back().end == window.start)
      joined.back().end = window.end;
    else
      joined.push_back(window);
  }
  return joined;
}

// Hours that cover a whole day are followed by the same ones on the next, so their window never closes.
bool CoverWholeDay(const std::vector<TimeWindow>& windows) {
  return std::ranges::any_of(windows, [](const auto& window) { return window.start.AddDays(1) <= window.end; });
}

}  // namespace

DailyHours DailyHours::Parse(std::string_view start, std::string_view end) {
  return {AppDateTime::ParseTimeSpan(start), AppDateTime::ParseTimeSpan(end)};
}

// Hours from 22:00 to 02:00 put on the 5th end on the 6th.
TimeWindow DailyHours::On(engine::DateTime date) const {
  return {date + start, (date + end).AddDays(end <= start ? 1 : 0)};
}

DungeonTimer::DungeonTimer(master::Rows<pmaster::PlayableTime> rows, const Limit& limit)
    : DungeonTimer(HoursOf(rows), limit) {}

DungeonTimer::DungeonTimer(std::span<const DailyHours> hours, const Limit& limit) {
  const auto now = AppDateTime::Now();
  const auto reset = DailyResetTime();
  const DailyHours wholeDay{reset, reset};
  // An empty list would read as always open, so a limit without hours gets windows from reset to
  // reset.
  if (hours.empty() && limit.IsLimited()) hours = {&wholeDay, 1};

  for (const int offset : limit.GetAddDaysListToPlayableDate(now)) {
    // Dates outside and hours inside keep the windows in the order of their dates for
    // JoinAdjacent.
    for (const auto& daily : hours) {
      if (windows.size() < kMaxWindows) windows.push_back(daily.On(DungeonDate(now, reset).AddDays(offset)));
    }
  }
  windows = JoinAdjacent(windows);
  // Under a weekday limit even whole days end at a closed one, so their windows are kept.
  if (!limit.IsLimited() && CoverWholeDay(windows)) windows.clear();
}

bool DungeonTimer::IsInPlayableTime(const Limit& limit, const DailyHours& hours) {
  const auto now = AppDateTime::Now();
  const auto isOpenSince = [&](engine::DateTime date) {
    return limit.HasDayOfWeek(date.DayOfWeek()) && hours.On(date).Contains(now);
  };
  // Yesterday's hours may run past midnight: at 01:00 on Tuesday, 22:00 to 02:00 is open if Monday
  // is allowed.
  return isOpenSince(now.Date()) || isOpenSince(now.Date().AddDays(-1));
}

const TimeWindow* DungeonTimer::WindowAt(engine::DateTime time) const {
  const auto found = std::ranges::find_if(windows, [time](const auto& window) { return window.Contains(time); });
  return found == windows.end() ? nullptr : &*found;
}

bool DungeonTimer::IsInTime() const { return windows.empty() || WindowAt(AppDateTime::Now()); }

TimeWindow DungeonTimer::GetCurrentPlayableTime() const {
  const auto* open = WindowAt(AppDateTime::Now());
  return open ? *open : TimeWindow{};
}

// The clock is read again here and may have just passed the date; the max keeps the countdown from
// going below zero.
engine::TimeSpan DungeonTimer::RemainTime() const {
  return std::max(NearestRemainDate() - AppDateTime::Now(), engine::TimeSpan());
}

engine::DateTime DungeonTimer::NearestRemainDate() const {
  const auto now = AppDateTime::Now();
  if (const auto* open = WindowAt(now)) return open->end;
  std::optional<engine::DateTime> next;
  // The earliest start is searched for, since windows handed to the constructor are not sorted.
  for (const auto& window : windows) {
    if (window.start > now && (!next || window.start < *next)) next = window.start;
  }
  return next.value_or(now);
}

}  // namespace dungeons
