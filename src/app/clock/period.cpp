#include "app/clock/period.h"

#include "engine/errors.h"

namespace app {
namespace {

using engine::DateTime;
using Point = std::optional<DateTime>;

Point OmitUnderSecond(Point point) {
  if (point) point = DateTime(point->Ticks() - point->Ticks() % engine::TimeSpan::TicksPerSecond);
  return point;
}

}  // namespace

LocalizedFormatString Grace::ToText() const {
  if (!left) return {};
  if (left->TotalHours() < 1) return Term("Minutes", left->Minutes());
  if (left->TotalDays() < 1) return Term("Hours", left->Hours());
  return Term("Days", left->Days());
}

Period::Period(Point start, Point end) : start(OmitUnderSecond(start)), end(OmitUnderSecond(end)) {}

// The end is before every start, so the period contains no moment.
Period Period::Empty() { return Period(DateTime::Max(), DateTime()); }

Period Period::ByPoints(DateTime start, DateTime end) {
  const Period period(start, end);
  if (*period.start <= *period.end) return period;
  throw engine::ArgumentError(
      engine::Format("Starting point must be less than or equal end point. ({0}, {1})", *period.start, *period.end),
      "start");
}

bool Period::Contains(DateTime time) const { return (!start || *start <= time) && (!end || time <= *end); }

Grace Period::GetGrace(DateTime since) const {
  if (!end) return Grace::Infinite();
  return Grace(std::max(engine::TimeSpan(), *end - since));
}

}  // namespace app
