// While it exists, AppDateTime::Now() stands still at another time: when the local world, which may run in the client's
// process, applies the client's rules.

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
