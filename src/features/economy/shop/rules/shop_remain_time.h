// A remaining time as the shop shows it: whole days, or a countdown on the last one.

#pragma once

#include <string>

#include "engine/values/time_span.h"

namespace economy {

struct ShopRemainTime {
  std::string GetFormatTimeString() const;
  // Whether the end is too far away for a countdown.
  bool IsOverMaxDay() const;

  engine::TimeSpan timeSpan;
};

}  // namespace economy
