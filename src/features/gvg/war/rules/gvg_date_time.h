// The clock of the war: the war server's time, which is in UTC+9 in every world. No screen shows it. Main thread only.

#pragma once

#include <string_view>

#include "engine/values/date_time.h"

namespace gvg {

class GvgDateTime {
 public:
  // The device's clock until the first synchronisation.
  static engine::DateTime Now();
  static void SyncServerTime(engine::DateTime time);
  static void SyncServerTimeFromUnix(double seconds);

  static engine::DateTime ToLocalTime(engine::DateTime utc);
  static int64_t ToUnixTime(engine::DateTime time = Now());

  // Read hexadecimal seconds or an ordinary date. Throw FormatError.
  static engine::DateTime ParseDateTime(std::string_view text);
  static engine::TimeSpan ParseTimeSpan(std::string_view text);
};

}  // namespace gvg
