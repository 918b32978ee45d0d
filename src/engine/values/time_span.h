// A duration in steps of 100 nanoseconds; may be negative.

#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class TimeSpan {
 public:
  static constexpr int64_t TicksPerMillisecond = 10'000;
  static constexpr int64_t TicksPerSecond = 1'000 * TicksPerMillisecond;
  static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
  static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
  static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(int64_t ticks) : ticks(ticks) {}
  constexpr TimeSpan(int64_t hours, int64_t minutes, int64_t seconds)
      : ticks(hours * TicksPerHour + minutes * TicksPerMinute + seconds * TicksPerSecond) {}

  // Rounds to the nearest millisecond, halves away from zero. Throws ArgumentOutOfRange if the result doesn't fit.
  static TimeSpan FromDays(double days);
  static TimeSpan FromHours(double hours);
  static TimeSpan FromMinutes(double minutes);
  static TimeSpan FromSeconds(double seconds);
  static TimeSpan FromMilliseconds(double milliseconds);

  // Reads "[-][days.]hours:minutes[:seconds[.fraction]]" or a number of days.
  static std::optional<TimeSpan> Parse(std::string_view text);

  constexpr int64_t Ticks() const { return ticks; }

  // The components as on a clock, such as hours from 0 to 23. In a negative span, all are negative.
  constexpr int Days() const { return static_cast<int>(ticks / TicksPerDay); }
  constexpr int Hours() const { return static_cast<int>(ticks / TicksPerHour % 24); }
  constexpr int Minutes() const { return static_cast<int>(ticks / TicksPerMinute % 60); }
  constexpr int Seconds() const { return static_cast<int>(ticks / TicksPerSecond % 60); }
  constexpr int Milliseconds() const { return static_cast<int>(ticks / TicksPerMillisecond % 1000); }

  // The whole span in one unit.
  constexpr double TotalDays() const { return static_cast<double>(ticks) / TicksPerDay; }
  constexpr double TotalHours() const { return static_cast<double>(ticks) / TicksPerHour; }
  constexpr double TotalMinutes() const { return static_cast<double>(ticks) / TicksPerMinute; }
  constexpr double TotalSeconds() const { return static_cast<double>(ticks) / TicksPerSecond; }

  // Formats as "[-][days.]hh:mm:ss[.fffffff]", or by a pattern (format.h).
  std::string ToString(std::string_view pattern = {}) const;

  constexpr auto operator<=>(const TimeSpan&) const = default;
  constexpr TimeSpan operator-() const { return TimeSpan(-ticks); }
  constexpr TimeSpan operator+(TimeSpan other) const { return TimeSpan(ticks + other.ticks); }
  constexpr TimeSpan operator-(TimeSpan other) const { return TimeSpan(ticks - other.ticks); }
  constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
  constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }

 private:
  int64_t ticks = 0;
};

}  // namespace engine
