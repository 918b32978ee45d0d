#include "app/clock/server_date.h"

#include "engine/errors.h"
#include "engine/text/parse_number.h"

namespace app {
namespace {

// 16 digits with the highest bit set are a negative number.
std::optional<int64_t> ParseHex(std::string_view text) {
  if (text.starts_with("0x") || text.starts_with("0X")) text.remove_prefix(2);
  const auto number = engine::ParseNumber<uint64_t>(text, 16);
  if (!number) return std::nullopt;
  return static_cast<int64_t>(*number);
}

// The number of seconds that the latest valid date has.
constexpr int64_t kMostSeconds = 400'000'000'000;

std::optional<int64_t> ParseSeconds(std::string_view text) {
  const auto seconds = ParseHex(text);
  return seconds && std::abs(*seconds) < kMostSeconds ? seconds : std::nullopt;
}

}  // namespace

std::optional<engine::DateTime> ParseServerDate(std::string_view text, double timeZone) {
  const auto seconds = ParseSeconds(text);
  if (!seconds) return engine::DateTime::Parse(text);
  try {
    return engine::DateTime::FromUnixSeconds(*seconds).AddHours(timeZone);
  } catch (const engine::ArgumentOutOfRange&) {
    return std::nullopt;
  }
}

std::optional<engine::TimeSpan> ParseServerSpan(std::string_view text) {
  if (const auto seconds = ParseSeconds(text)) return engine::TimeSpan(0, 0, *seconds);
  return engine::TimeSpan::Parse(text);
}

}  // namespace app
