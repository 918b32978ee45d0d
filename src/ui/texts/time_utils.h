// Texts for remaining times and daily periods.

#pragma once

#include <string>

#include "engine/values/time_span.h"

namespace ui {

struct TimeUtils {
  static std::string RemainingTimeToText(uint32_t seconds);       // "25:01:01"
  static std::string RemainingTimeToTextShort(uint32_t seconds);  // "00:59" below an hour
  static std::string RemainingTimeToText(engine::TimeSpan span);  // only the days from one day on
};

// From one time of day to another, as the server writes them.
struct TimePeriod {
  TimePeriod(std::string_view start, std::string_view end);

  std::string GetStartTimeHMString() const;  // "09:30"
  std::string GetEndTimeHMString() const;

  engine::TimeSpan startTime, endTime;
};

}  // namespace ui
