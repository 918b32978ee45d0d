// The game's clock. Each reply synchronises it with the server; in between it advances with the frames.
//
// All its times are the server's local time: dates without a zone, ahead of UTC by what SetTimeZone() was given.

#pragma once

#include <string>
#include <string_view>

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"

namespace app {

struct AppDateTime {
  using DateTime = engine::DateTime;

  // The server's time; the device's own time before the first reply.
  static DateTime Now();
  // Converts to whole seconds since 1970 in UTC.
  static int64_t ToUnixTime(DateTime time = Now());
  static DateTime FromUnixTime(int64_t seconds);
  static DateTime ToLocalTime(DateTime utc);
  static void SetTimeZone(double hours);

  // Synchronises with the date header of a reply: decimal seconds since 1970, with a fraction. An empty text is only
  // logged; an invalid one throws FormatError.
  static void SyncServerTimeFromUnix(std::string_view seconds);
  static void SyncServerTime(DateTime time);
  // Emits the new time after each reply.
  static rx::Observable<DateTime> ObserveTimeAdjusted();

  // Parse the server's texts for dates and durations; throw FormatError.
  static DateTime ParseDateTime(std::string_view date);
  static engine::TimeSpan ParseTimeSpan(std::string_view span);
  static std::optional<DateTime> TryParseDateTime(std::string_view date);
  static std::string GetUtcHexText(DateTime date);
  static std::string GetUtcHexTextByBackSeconds(int64_t backSeconds);  // the server date `backSeconds` ago
  // Compares two server dates to sort the latest first.
  static bool CompareDescendingUtcHexText(std::string_view a, std::string_view b) {
    return ParseDateTime(a) > ParseDateTime(b);
  }

  // Compares with a server date. An invalid date is logged, and the result is false.
  static bool IsBefore(DateTime t, std::string_view date);
  static bool IsBeforeEq(DateTime t, std::string_view date);
  static bool IsAfter(DateTime t, std::string_view date);
  static bool IsAfterEq(DateTime t, std::string_view date);
  // `begin` and `end` are part of the range.
  static bool IsInRange(DateTime t, std::string_view begin, std::string_view end);
  static bool IsInRange(DateTime t, DateTime begin, DateTime end) { return begin <= t && t <= end; }
  // Tells whether a date is the one that the server uses for "no end".
  static bool IsIndefinite(DateTime t);

  // Formats a server text for a label; empty if it is invalid. Hours start anew after 24.
  static std::string ParseDateTimeText(std::string_view date);            // "2024/01/12 12:00"
  static std::string ParseTimeText(std::string_view span);                // "01:30:00"
  static std::string ParseTimeTextWithoutSeconds(std::string_view span);  // "01:30"
  // Returns a different value for each request's address, so that no cache answers it.
  static std::string GetNowForURL();
};

}  // namespace app
