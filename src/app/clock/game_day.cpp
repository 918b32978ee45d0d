#include "app/clock/game_day.h"

#include "app/clock/app_date_time.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace app {

using engine::DateTime;
using engine::TimeSpan;

namespace {

DateTime Parse(std::string_view text) {
  if (const auto date = AppDateTime::TryParseDateTime(text)) return *date;
  engine::LogError(engine::Format("parse failed a:{0}", text));
  return DateTime();
}

DateTime MondayOf(DateTime t) {
  const int sinceMonday = (static_cast<int>(t.DayOfWeek()) + 6) % 7;
  return DateTime(std::max<int64_t>(0, t.Date().Ticks() - sinceMonday * TimeSpan::TicksPerDay));
}

}  // namespace

DateTime Appdate(DateTime t, int64_t hour) {
  const TimeSpan begin(hour, 0, 0);
  return DateTime(std::max<int64_t>(0, t.Ticks() - begin.Ticks())).Date() + begin;
}
DateTime Appdate(std::string_view date, int64_t hour) { return Appdate(Parse(date), hour); }
DateTime Appday(std::string_view day, int64_t hour) { return Appdate(Parse(day) + TimeSpan(ChangeHour, 0, 0), hour); }

bool IsSameAppdate(DateTime a, DateTime b) { return Appdate(a) == Appdate(b); }
bool IsSameAppdate(std::string_view date, DateTime b) { return !date.empty() && Appdate(date) == Appdate(b); }
bool IsSameAppday(std::string_view day, DateTime b) { return !day.empty() && Appday(day) == Appdate(b); }

bool IsSameWeekdate(DateTime a, DateTime b) { return IsSameWeek(Appdate(a), Appdate(b)); }
bool IsSameWeekdate(std::string_view date, DateTime b) {
  return !date.empty() && IsSameWeek(Appdate(date), Appdate(b));
}
bool IsSameWeekday(std::string_view day, DateTime b) { return !day.empty() && IsSameWeek(Appday(day), Appdate(b)); }
bool IsSameWeek(DateTime a, DateTime b) { return MondayOf(a) == MondayOf(b); }

DateTime GetLastDayOfWeek(DateTime moment, engine::DayOfWeek day, int hour) {
  const int daysSince = (static_cast<int>(moment.DayOfWeek()) - static_cast<int>(day) + 7) % 7;
  const auto reset = moment.Date() - TimeSpan(24 * daysSince - hour, 0, 0);
  return reset <= moment ? reset : reset - TimeSpan(24 * 7, 0, 0);
}

DateTime GetLastDayOfMonth(DateTime moment, int day, int hour) {
  const bool isThisMonth = std::pair(moment.Day(), moment.Hour()) >= std::pair(day, hour);
  const auto month = isThisMonth ? moment : DateTime(moment.Year(), moment.Month(), 1).AddDays(-1);
  return DateTime(month.Year(), month.Month(), day, hour);
}

}  // namespace app
