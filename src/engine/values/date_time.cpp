#include "engine/values/date_time.h"

#include <chrono>
#include <cstring>
#include <ctime>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/pattern_reader.h"
#include "engine/text/scanner.h"
#include "engine/values/system_time.h"

namespace engine {
namespace {

using namespace std::chrono;

constexpr std::string_view MonthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                           "July",    "August",   "September", "October", "November", "December"};
constexpr std::string_view DayNames[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

constexpr sys_days FirstDay = 1y / January / 1;
constexpr int64_t UnixEpochTicks = (sys_days(1970y / January / 1) - FirstDay).count() * TimeSpan::TicksPerDay;
constexpr int64_t EndTicks = (sys_days(10000y / January / 1) - FirstDay).count() * TimeSpan::TicksPerDay;

year_month_day Calendar(int64_t ticks) { return FirstDay + days(ticks / TimeSpan::TicksPerDay); }

int64_t TicksOf(const year_month_day& date, int hour, int minute, int second) {
  const bool exists = date.ok() && date.year() >= 1y && date.year() <= 9999y && hour >= 0 && hour < 24 && minute >= 0 &&
                      minute < 60 && second >= 0 && second < 60;
  if (!exists) throw ArgumentOutOfRange("date");
  return (sys_days(date) - FirstDay).count() * TimeSpan::TicksPerDay + TimeSpan(hour, minute, second).Ticks();
}

// Limits a time span, so that adding it to a moment can't overflow.
int64_t WithinAllTime(TimeSpan span) {
  if (span.Ticks() <= -EndTicks || span.Ticks() >= EndTicks) throw ArgumentOutOfRange("span");
  return span.Ticks();
}

// Writes a number or its name, depending on how often the letter is repeated in the pattern.
std::string WriteNamed(int number, std::string_view name, int letters) {
  if (letters > 3) return std::string(name);
  return letters == 3 ? std::string(name.substr(0, 3)) : ToString(number, std::string(letters, '0'));
}

}  // namespace

DateTime::DateTime(int64_t ticks) : ticks(ticks) {
  if (ticks < 0 || ticks >= EndTicks) throw ArgumentOutOfRange("ticks");
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
    : ticks(
          TicksOf({std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)}, hour, minute, second)) {}

DateTime DateTime::Max() { return DateTime(EndTicks - 1); }

DateTime DateTime::UtcNow() {
  const auto sinceEpoch = SystemNow().time_since_epoch();
  return DateTime(UnixEpochTicks + duration_cast<nanoseconds>(sinceEpoch).count() / 100);
}

DateTime DateTime::LocalNow() {
  const std::time_t now = system_clock::to_time_t(SystemNow());
  std::tm local{};
  localtime_r(&now, &local);
  return UtcNow() + TimeSpan(0, 0, local.tm_gmtoff);
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
  constexpr int64_t limit = EndTicks / TimeSpan::TicksPerSecond;
  if (seconds < -limit || seconds > limit) throw ArgumentOutOfRange("seconds");
  return DateTime(UnixEpochTicks + seconds * TimeSpan::TicksPerSecond);
}

int DateTime::DaysInMonth(int year, int month) {
  const auto last = std::chrono::year(year) / month / std::chrono::last;
  if (!last.ok()) throw ArgumentOutOfRange("month");
  return static_cast<int>(unsigned(last.day()));
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  const size_t split = std::min(text.find_first_of(" T"), text.size());
  Scanner scanner(text.substr(0, split));
  std::optional<int> parts[3];
  for (int i = 0; i < 3; ++i) {
    if (i && !scanner.Accept('/') && !scanner.Accept('-')) return {};
    parts[i] = scanner.Number();
    if (!parts[i]) return {};
  }
  const auto time = split < text.size() ? TimeSpan::Parse(text.substr(split + 1)) : TimeSpan();
  const bool yearFirst = *parts[0] > 31;
  const auto [year, month, day] =
      yearFirst ? std::tuple(*parts[0], *parts[1], *parts[2]) : std::tuple(*parts[2], *parts[0], *parts[1]);
  const auto date = std::chrono::year(year) / month / day;
  if (!scanner.AtEnd() || !date.ok() || year > 9999 || !time || *time < TimeSpan() || time->Days() > 0) return {};
  return DateTime(year, month, day) + *time;
}

int DateTime::Year() const { return int(Calendar(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(unsigned(Calendar(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(unsigned(Calendar(ticks).day())); }
engine::DayOfWeek DateTime::DayOfWeek() const {
  return static_cast<engine::DayOfWeek>(weekday(FirstDay + days(ticks / TimeSpan::TicksPerDay)).c_encoding());
}

int64_t DateTime::ToUnixSeconds() const { return (ticks - UnixEpochTicks) / TimeSpan::TicksPerSecond; }

DateTime DateTime::operator+(TimeSpan span) const { return DateTime(ticks + WithinAllTime(span)); }
DateTime DateTime::operator-(TimeSpan span) const { return DateTime(ticks - WithinAllTime(span)); }

std::string DateTime::ToString(std::string_view pattern) const {
  if (pattern.empty()) pattern = "MM/dd/yyyy HH:mm:ss";
  std::string text;
  const auto write = [&text](int part, int width) { text += engine::ToString(part, std::string(width, '0')); };
  for (PatternReader reader(pattern); reader.Next();) {
    const char c = reader.Current();
    if (reader.IsLiteral() || !std::strchr("yMdHhmsft", c)) {
      text += c;
      continue;
    }
    const int letters = reader.Run();
    switch (c) {
      case 'y':
        write(letters > 2 ? Year() : Year() % 100, letters);
        break;
      case 'M':
        text += WriteNamed(Month(), MonthNames[Month() - 1], letters);
        break;
      case 'd':
        text += letters > 2 ? WriteNamed(0, DayNames[int(DayOfWeek())], letters) : WriteNamed(Day(), {}, letters);
        break;
      case 'H':
        write(Hour(), letters);
        break;
      case 'h':
        write((Hour() + 11) % 12 + 1, letters);
        break;
      case 't':
        text += std::string_view(Hour() < 12 ? "AM" : "PM").substr(0, letters);
        break;
      default:
        text += TimeOfDay().ToString(std::string(letters, c));
    }
  }
  return text;
}

}  // namespace engine
