// A date and time of day without a time zone, from 0001-01-01 to the end of 9999, in steps of 100 nanoseconds.

#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/values/time_span.h"

namespace engine {

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

class DateTime {
 public:
  // Constructs the earliest moment, 0001-01-01 00:00:00.
  constexpr DateTime() = default;
  // The last two constructors throw ArgumentOutOfRange for invalid dates.
  explicit DateTime(int64_t ticks);
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  static DateTime Max();
  static DateTime UtcNow();
  static DateTime LocalNow();  // the current time in the device's time zone
  static DateTime FromUnixSeconds(int64_t seconds);
  static int DaysInMonth(int year, int month);

  // Reads year, month and day (or month, day and year), separated by "/" or "-", with an optional time of day.
  static std::optional<DateTime> Parse(std::string_view text);

  constexpr int64_t Ticks() const { return ticks; }
  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  engine::DayOfWeek DayOfWeek() const;
  DateTime Date() const { return *this - TimeOfDay(); }
  TimeSpan TimeOfDay() const { return TimeSpan(ticks % TimeSpan::TicksPerDay); }

  // Whole seconds since 1970-01-01 00:00:00, truncated towards zero.
  int64_t ToUnixSeconds() const;

  // Rounds fractions to the nearest millisecond, halves away from zero.
  DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
  DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
  DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
  DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }

  // Formats as "MM/dd/yyyy HH:mm:ss", or by a pattern (format.h).
  std::string ToString(std::string_view pattern = {}) const;

  constexpr auto operator<=>(const DateTime&) const = default;
  // Throw ArgumentOutOfRange if the result is outside the years 1 to 9999.
  DateTime operator+(TimeSpan span) const;
  DateTime operator-(TimeSpan span) const;
  constexpr TimeSpan operator-(DateTime other) const { return TimeSpan(ticks - other.ticks); }

 private:
  int64_t ticks = 0;
};

}  // namespace engine
