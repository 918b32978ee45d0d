// Texts for remaining times and daily periods.

#pragma once

#include <string>

#include "app/clock/time_period.h"
#include "engine/values/time_span.h"

namespace ui {

struct TimeUtils {
  static std::string RemainingTimeToText(uint32_t seconds);       // "25:01:01"
  static std::string RemainingTimeToTextShort(uint32_t seconds);  // "00:59" below an hour
  static std::string RemainingTimeToText(engine::TimeSpan span);  // only the days from one day on
};

using app::TimePeriod;

}  // namespace ui
