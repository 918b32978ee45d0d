// A period between two times of day, as the server defines them.

#pragma once

#include <string>
#include <string_view>

#include "engine/values/time_span.h"

namespace app {

struct TimePeriod {
  TimePeriod(std::string_view start, std::string_view end);

  std::string GetStartTimeHMString() const;  // "09:30"
  std::string GetEndTimeHMString() const;

  engine::TimeSpan startTime, endTime;
};

}  // namespace app
