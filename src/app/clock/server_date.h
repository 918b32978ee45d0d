// Parses dates and durations in the servers' format: hexadecimal seconds, "65A0AB30". Ordinary date texts are accepted,
// too.

#pragma once

#include "engine/values/date_time.h"

namespace app {

// Converts seconds since 1970 in UTC to a zone `timeZone` hours ahead. An ordinary date text is already in that zone.
std::optional<engine::DateTime> ParseServerDate(std::string_view text, double timeZone);
std::optional<engine::TimeSpan> ParseServerSpan(std::string_view text);

}  // namespace app
