// The game's calendar: a game day begins at 04:00, a week on Monday.
//
// Most server dates are moments, and Appdate() returns their game day. Fields named "day" contain a calendar day, and
// Appday() returns the game day that begins on it.

#pragma once

#include <string_view>

#include "engine/values/date_time.h"

namespace app {

inline constexpr int ChangeHour = 4;

// Returns when the game day of a moment began; `hour` is for days that begin at another time. An invalid text is logged
// and returns a day in the distant past.
engine::DateTime Appdate(engine::DateTime t, int64_t hour = ChangeHour);
engine::DateTime Appdate(std::string_view date, int64_t hour = ChangeHour);
engine::DateTime Appday(std::string_view day, int64_t hour = ChangeHour);

// Compares game days. An empty date, as records have it for events that never happened, equals no other.
bool IsSameAppdate(engine::DateTime a, engine::DateTime b);
bool IsSameAppdate(std::string_view date, engine::DateTime b);
bool IsSameAppday(std::string_view day, engine::DateTime b);

// Tells whether the game days of two moments are in the same week.
bool IsSameWeekdate(engine::DateTime a, engine::DateTime b);
bool IsSameWeekdate(std::string_view date, engine::DateTime b);
bool IsSameWeekday(std::string_view day, engine::DateTime b);
// Tells whether two calendar days are in the same week.
bool IsSameWeek(engine::DateTime a, engine::DateTime b);

// The latest weekly or monthly reset at or before a moment.
engine::DateTime GetLastDayOfWeek(engine::DateTime moment, engine::DayOfWeek day, int hour);
engine::DateTime GetLastDayOfMonth(engine::DateTime moment, int day, int hour);

}  // namespace app
