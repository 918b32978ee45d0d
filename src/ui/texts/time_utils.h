// Formats remaining times and daily periods.

#pragma once

#include <string>

#include "app/clock/time_period.h"
#include "engine/values/time_span.h"

namespace ui {

struct TimeUtils {
  static std::string RemainingTimeToText(uint32_t seconds);       // such as "25:01:01"
  static std::string RemainingTimeToTextShort(uint32_t seconds);  // such as "00:59" for less than an hour
  static std::string RemainingTimeToText(engine::TimeSpan span);  // from one day on, shows the days only
};

using app::TimePeriod;

}  // namespace ui
