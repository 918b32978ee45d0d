#include "engine/values/time_span.h"

#include <cmath>
#include <utility>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/pattern_reader.h"
#include "engine/text/scanner.h"

namespace engine {
namespace {

constexpr int FractionDigits = 7;

// Reads the digits after the point: "5" is half a second.
std::optional<int64_t> ReadFraction(std::string_view digits) {
  if (digits.empty() || digits.size() > FractionDigits) return {};
  Scanner scanner(digits);
  const auto value = scanner.Number();
  if (!value || !scanner.AtEnd()) return {};
  return *value * std::llround(std::pow(10, FractionDigits - digits.size()));
}

}  // namespace

TimeSpan TimeSpan::FromMilliseconds(double milliseconds) {
  const double whole = std::round(milliseconds);
  constexpr double limit = 9.2e18 / TicksPerMillisecond;
  if (!(std::abs(whole) < limit)) throw ArgumentOutOfRange("span");
  return TimeSpan(static_cast<int64_t>(whole) * TicksPerMillisecond);
}
TimeSpan TimeSpan::FromSeconds(double seconds) { return FromMilliseconds(seconds * 1000); }
TimeSpan TimeSpan::FromMinutes(double minutes) { return FromMilliseconds(minutes * 60'000); }
TimeSpan TimeSpan::FromHours(double hours) { return FromMilliseconds(hours * 3'600'000); }
TimeSpan TimeSpan::FromDays(double days) { return FromMilliseconds(days * 86'400'000); }

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text) {
  Scanner scanner(text);
  const int sign = scanner.Accept('-') ? -1 : 1;
  std::optional<int> days = 0, hours = scanner.Number(), minutes, seconds = 0;
  std::optional<int64_t> fraction = 0;
  if (hours && scanner.AtEnd()) return TimeSpan(sign * *hours * TicksPerDay);
  if (scanner.Accept('.')) days = std::exchange(hours, scanner.Number());
  if (scanner.Accept(':')) minutes = scanner.Number();
  if (scanner.Accept(':')) {
    seconds = scanner.Number();
    if (scanner.Accept('.')) fraction = ReadFraction(std::exchange(scanner, Scanner({})).Rest());
  }
  const bool isWhole = days && hours && minutes && seconds && fraction && scanner.AtEnd();
  if (!isWhole || *days > 10'000'000 || *hours > 23 || *minutes > 59 || *seconds > 59) return {};
  return TimeSpan(sign * (*days * TicksPerDay + TimeSpan(*hours, *minutes, *seconds).ticks + *fraction));
}

std::string TimeSpan::ToString(std::string_view pattern) const {
  if (pattern.empty()) {
    std::string text(ticks < 0 ? "-" : "");
    if (Days() != 0) text += ToString("d.");
    text += ToString("hh:mm:ss");
    return ticks % TicksPerSecond ? text + ToString(".fffffff") : text;
  }
  std::string text;
  const auto write = [&text](int64_t part, int width) {
    text += engine::ToString(std::abs(part), std::string(width, '0'));
  };
  for (PatternReader reader(pattern); reader.Next();) {
    if (reader.Is('d'))
      write(Days(), reader.Run());
    else if (reader.Is('h'))
      write(Hours(), reader.Run());
    else if (reader.Is('m'))
      write(Minutes(), reader.Run());
    else if (reader.Is('s'))
      write(Seconds(), reader.Run());
    else if (reader.Is('f')) {
      const int digits = std::min(reader.Run(), FractionDigits);
      write(ticks % TicksPerSecond / std::llround(std::pow(10, FractionDigits - digits)), digits);
    } else
      text += reader.Current();
  }
  return text;
}

}  // namespace engine
