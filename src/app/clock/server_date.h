// Dates and lengths of time as the servers write them: hexadecimal seconds, "65A0AB30". Ordinary texts are read too.

#pragma once

#include "engine/values/date_time.h"

namespace app {

// Seconds since 1970 in UTC, shown in a zone so many hours ahead. An ordinary date text is in that zone already.
std::optional<engine::DateTime> ParseServerDate(std::string_view text, double timeZone);
std::optional<engine::TimeSpan> ParseServerSpan(std::string_view text);

}  // namespace app
