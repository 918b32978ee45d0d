// The calendar of the game: a game day begins at 4 in the morning, a week on Monday.
//
// Most server texts name a moment, and Appdate() tells its game day. Those of fields named "day" name a day of the
// calendar: Appday() tells the game day that begins on it.

#pragma once

#include <string_view>

#include "engine/values/date_time.h"

namespace app {

inline constexpr int ChangeHour = 4;

// When the game day begins to which a moment belongs; for days that begin at another hour too. A text that can't be
// read is logged and is a day long past.
engine::DateTime Appdate(engine::DateTime t, int64_t hour = ChangeHour);
engine::DateTime Appdate(std::string_view date, int64_t hour = ChangeHour);
engine::DateTime Appday(std::string_view day, int64_t hour = ChangeHour);

// Records leave the date of what never happened empty: that is no day and in no week.
bool IsSameAppdate(engine::DateTime a, engine::DateTime b);
bool IsSameAppdate(std::string_view date, engine::DateTime b);
bool IsSameAppday(std::string_view day, engine::DateTime b);

// Whether the game days of two moments lie in one week.
bool IsSameWeekdate(engine::DateTime a, engine::DateTime b);
bool IsSameWeekdate(std::string_view date, engine::DateTime b);
bool IsSameWeekday(std::string_view day, engine::DateTime b);
// Whether two dates of the calendar do.
bool IsSameWeek(engine::DateTime a, engine::DateTime b);

// The latest reset, at or before a moment, of what is reset each week or each month.
engine::DateTime GetLastDayOfWeek(engine::DateTime moment, engine::DayOfWeek day, int hour);
engine::DateTime GetLastDayOfMonth(engine::DateTime moment, int day, int hour);

}  // namespace app
