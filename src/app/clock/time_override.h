// Fixes AppDateTime::Now() to another time while it exists. The local world needs it to apply the client's rules, as
// both may run in one process.

#pragma once

#include <optional>

#include "engine/values/date_time.h"

namespace app {

class TimeOverride {
 public:
  explicit TimeOverride(engine::DateTime now);
  ~TimeOverride();
  TimeOverride(const TimeOverride&) = delete;
  TimeOverride& operator=(const TimeOverride&) = delete;

 private:
  std::optional<engine::DateTime> before;
};

}  // namespace app
