// The period in which something is open, and the time left until its end.

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/values/date_time.h"

namespace app {

// The time until an end, or an infinite one. Infinite times sort first.
class Grace {
 public:
  static Grace Infinite() { return Grace(std::nullopt); }
  explicit Grace(std::optional<engine::TimeSpan> left) : left(left) {}

  bool IsInfinite() const { return !left; }
  engine::TimeSpan TimeSpan() const { return left.value_or(engine::TimeSpan()); }
  // The text for players in the largest unit, rounded down: "59 min", "23 h" or "2 d". Empty if infinite.
  LocalizedFormatString ToText() const;

  auto operator<=>(const Grace&) const = default;

 private:
  std::optional<engine::TimeSpan> left;
};

// A start and an end, both optional and both part of the period, in whole seconds.
class Period {
 public:
  static Period Unlimited() { return Period({}, {}); }
  static Period Empty();
  static Period Since(engine::DateTime start) { return Period(start, {}); }
  static Period Until(engine::DateTime end) { return Period({}, end); }
  // Throws ArgumentError if the start is after the end.
  static Period ByPoints(engine::DateTime start, engine::DateTime end);

  const std::optional<engine::DateTime>& StartingPoint() const { return start; }
  const std::optional<engine::DateTime>& EndPoint() const { return end; }

  bool Contains(engine::DateTime time) const;
  // The time from `since` to the end, even if `since` is before the start.
  Grace GetGrace(engine::DateTime since) const;

  bool operator==(const Period&) const = default;

 private:
  Period(std::optional<engine::DateTime> start, std::optional<engine::DateTime> end);

  std::optional<engine::DateTime> start, end;
};

}  // namespace app
