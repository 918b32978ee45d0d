#include "app/clock/app_date_time.h"

#include "app/clock/server_date.h"
#include "app/clock/time_override.h"
#include "app/singleton.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/elapsed_time.h"
#include "engine/loop/frame_loop.h"
#include "engine/rx/subject.h"
#include "engine/text/format.h"
#include "engine/text/parse_number.h"

namespace app {
namespace {

using engine::DateTime;

// The synchronised time survives a soft reset.
struct State : Singleton<State, Lifetime::Process> {
  std::optional<DateTime> serverTime, override;
  double syncedAt = 0;
  double timeZone = 9;
  rx::Subject<DateTime> onTimeAdjusted;
};

// The clock advances with the frames; without a frame loop it stands still.
double Elapsing() { return engine::FrameLoop::Exists() ? engine::ElapsedSeconds() : 0; }

bool Compare(std::string_view date, const std::function<bool(DateTime)>& test) {
  if (const auto parsed = AppDateTime::TryParseDateTime(date)) return test(*parsed);
  engine::LogError(engine::Format("Parse failed s:{0}", date));
  return false;
}

std::string SpanText(std::string_view span, std::string_view pattern) {
  const auto parsed = ParseServerSpan(span);
  return parsed ? parsed->ToString(pattern) : "";
}

}  // namespace

TimeOverride::TimeOverride(DateTime now) : before(std::exchange(State::Instance().override, now)) {}
TimeOverride::~TimeOverride() { State::Instance().override = before; }

DateTime AppDateTime::Now() {
  const auto& state = State::Instance();
  if (state.override) return *state.override;
  return state.serverTime ? state.serverTime->AddSeconds(Elapsing() - state.syncedAt) : DateTime::LocalNow();
}

int64_t AppDateTime::ToUnixTime(DateTime time) {
  return (time - FromUnixTime(0)).Ticks() / engine::TimeSpan::TicksPerSecond;
}
DateTime AppDateTime::FromUnixTime(int64_t seconds) { return ToLocalTime(DateTime::FromUnixSeconds(seconds)); }
DateTime AppDateTime::ToLocalTime(DateTime utc) { return utc.AddHours(State::Instance().timeZone); }
void AppDateTime::SetTimeZone(double hours) { State::Instance().timeZone = hours; }

void AppDateTime::SyncServerTimeFromUnix(std::string_view seconds) {
  if (seconds.empty()) return engine::LogError("Sync failed. Parameter is null.");
  const auto unix = engine::ParseNumber<double>(seconds);
  if (!unix) throw engine::FormatError("'" + std::string(seconds) + "' is no number of seconds.");
  SyncServerTime(FromUnixTime(0).AddSeconds(*unix));
}

void AppDateTime::SyncServerTime(DateTime time) {
  auto& state = State::Instance();
  state.serverTime = time;
  state.syncedAt = Elapsing();
  state.onTimeAdjusted.OnNext(time);
}

rx::Observable<DateTime> AppDateTime::ObserveTimeAdjusted() { return State::Instance().onTimeAdjusted.Observe(); }

DateTime AppDateTime::ParseDateTime(std::string_view date) {
  if (const auto parsed = TryParseDateTime(date)) return *parsed;
  throw engine::FormatError("Invalid format date-time string: \"" + std::string(date) + "\"");
}

engine::TimeSpan AppDateTime::ParseTimeSpan(std::string_view span) {
  if (const auto parsed = ParseServerSpan(span)) return *parsed;
  throw engine::FormatError("\"" + std::string(span) + "\" is no length of time.");
}

std::optional<DateTime> AppDateTime::TryParseDateTime(std::string_view date) {
  return ParseServerDate(date, State::Instance().timeZone);
}

std::string AppDateTime::GetUtcHexText(DateTime date) { return engine::ToString(ToUnixTime(date), "X"); }
std::string AppDateTime::GetUtcHexTextByBackSeconds(int64_t backSeconds) {
  return GetUtcHexText(Now() - engine::TimeSpan(0, 0, backSeconds));
}

bool AppDateTime::IsBefore(DateTime t, std::string_view date) {
  return Compare(date, [t](DateTime other) { return t < other; });
}
bool AppDateTime::IsBeforeEq(DateTime t, std::string_view date) {
  return Compare(date, [t](DateTime other) { return t <= other; });
}
bool AppDateTime::IsAfter(DateTime t, std::string_view date) {
  return Compare(date, [t](DateTime other) { return t > other; });
}
bool AppDateTime::IsAfterEq(DateTime t, std::string_view date) {
  return Compare(date, [t](DateTime other) { return t >= other; });
}
bool AppDateTime::IsInRange(DateTime t, std::string_view begin, std::string_view end) {
  return IsAfterEq(t, begin) && IsBeforeEq(t, end);
}
bool AppDateTime::IsIndefinite(DateTime t) { return t == DateTime(2100, 12, 31); }

std::string AppDateTime::ParseDateTimeText(std::string_view date) {
  const auto parsed = TryParseDateTime(date);
  return parsed ? parsed->ToString("yyyy/MM/dd HH:mm") : "";
}
std::string AppDateTime::ParseTimeText(std::string_view span) { return SpanText(span, "hh\\:mm\\:ss"); }
std::string AppDateTime::ParseTimeTextWithoutSeconds(std::string_view span) { return SpanText(span, "hh\\:mm"); }
std::string AppDateTime::GetNowForURL() { return Now().ToString("MM-dd-yyyyHHmmss"); }

}  // namespace app
