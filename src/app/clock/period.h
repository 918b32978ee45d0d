// From when to when something is open, and how much time is left.

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/values/date_time.h"

namespace app {

// The time until an end, or without one. What never ends sorts first.
class Grace {
 public:
  static Grace Infinite() { return Grace(std::nullopt); }
  explicit Grace(std::optional<engine::TimeSpan> left) : left(left) {}

  bool IsInfinite() const { return !left; }
  engine::TimeSpan TimeSpan() const { return left.value_or(engine::TimeSpan()); }
  // "59 minutes", "23 hours" or "2 days": the greatest unit, what exceeds it cut. Empty when infinite.
  LocalizedFormatString ToText() const;

  auto operator<=>(const Grace&) const = default;

 private:
  std::optional<engine::TimeSpan> left;
};

// Either end may be open; both belong to the period, and their fractions of a second are cut.
class Period {
 public:
  static Period Unlimited() { return Period({}, {}); }
  static Period Empty();
  static Period Since(engine::DateTime start) { return Period(start, {}); }
  static Period Until(engine::DateTime end) { return Period({}, end); }
  // Throws ArgumentError when the start comes after the end.
  static Period ByPoints(engine::DateTime start, engine::DateTime end);

  const std::optional<engine::DateTime>& StartingPoint() const { return start; }
  const std::optional<engine::DateTime>& EndPoint() const { return end; }

  bool Contains(engine::DateTime time) const;
  // The time from `since` to the end, also before the start.
  Grace GetGrace(engine::DateTime since) const;

  bool operator==(const Period&) const = default;

 private:
  Period(std::optional<engine::DateTime> start, std::optional<engine::DateTime> end);

  std::optional<engine::DateTime> start, end;
};

}  // namespace app
