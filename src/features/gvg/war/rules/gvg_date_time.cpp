/*
 * Runs the war's clock from the last server time and the seconds that have elapsed since it
 * arrived. A synchronisation stores both as a pair, and Now adds the difference, so later changes
 * of the device's clock don't move the war's time. Times are kept as local times in UTC+9 and are
 * shifted only on conversion from or to Unix time.
 */
#include "features/gvg/war/rules/gvg_date_time.h"

#include "app/clock/server_date.h"
#include "engine/errors.h"
#include "engine/loop/elapsed_time.h"
#include "engine/loop/per_loop.h"

namespace gvg {
namespace {

using engine::DateTime;

constexpr double kTimeZone = 9;

struct Synchronisation {
  std::optional<DateTime> serverTime;
  double at = 0;
};

}  // namespace

DateTime GvgDateTime::Now() {
  const auto& last = engine::PerLoop<Synchronisation>();
  // Synchronised to 12:00:00 at 40 elapsed seconds, the clock shows 12:01:00 at 100.
  return last.serverTime ? last.serverTime->AddSeconds(engine::ElapsedSeconds() - last.at) : DateTime::LocalNow();
}

void GvgDateTime::SyncServerTime(DateTime time) {
  engine::PerLoop<Synchronisation>() = {time, engine::ElapsedSeconds()};
}

void GvgDateTime::SyncServerTimeFromUnix(double seconds) {
  SyncServerTime(ToLocalTime(DateTime::FromUnixSeconds(0).AddSeconds(seconds)));
}

DateTime GvgDateTime::ToLocalTime(DateTime utc) { return utc.AddHours(kTimeZone); }

int64_t GvgDateTime::ToUnixTime(DateTime time) {
  // Both operands are shifted by nine hours, so the shift cancels out. The division drops
  // fractions of a second.
  return (time - ToLocalTime(DateTime::FromUnixSeconds(0))).Ticks() / engine::TimeSpan::TicksPerSecond;
}

DateTime GvgDateTime::ParseDateTime(std::string_view text) {
  if (const auto date = app::ParseServerDate(text, kTimeZone)) return *date;
  throw engine::FormatError("Invalid format date-time string: \"" + std::string(text) + "\"");
}

engine::TimeSpan GvgDateTime::ParseTimeSpan(std::string_view text) {
  if (const auto span = app::ParseServerSpan(text)) return *span;
  throw engine::FormatError("Invalid format time-span string: \"" + std::string(text) + "\"");
}

}  // namespace gvg
