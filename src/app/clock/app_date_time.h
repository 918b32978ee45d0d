// The clock of the game. It follows the server: every reply sets it, and in between it advances with the frames.
//
// Times of the game are the server's wall clock: dates without a zone, `TimeZone` hours ahead of UTC.

#pragma once

#include <string>
#include <string_view>

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"

namespace app {

struct AppDateTime {
  using DateTime = engine::DateTime;

  // Before the first reply the device's own time.
  static DateTime Now();
  // Whole seconds since 1970 in UTC.
  static int64_t ToUnixTime(DateTime time = Now());
  static DateTime FromUnixTime(int64_t seconds);
  static DateTime ToLocalTime(DateTime utc);
  static void SetTimeZone(double hours);

  // By the date header of a reply: decimal seconds since 1970, with a fraction. Throws FormatError for anything else.
  static void SyncServerTimeFromUnix(std::string_view seconds);
  static void SyncServerTime(DateTime time);
  // The new time after each reply.
  static rx::Observable<DateTime> ObserveTimeAdjusted();

  // The texts in which the server names moments and lengths of time; these two throw FormatError.
  static DateTime ParseDateTime(std::string_view date);
  static engine::TimeSpan ParseTimeSpan(std::string_view span);
  static std::optional<DateTime> TryParseDateTime(std::string_view date);
  static std::string GetUtcHexText(DateTime date);
  static std::string GetUtcHexTextByBackSeconds(int64_t backSeconds);  // of so long ago
  // For sorting: whether `a` comes before `b` when the latest is first.
  static bool CompareDescendingUtcHexText(std::string_view a, std::string_view b) {
    return ParseDateTime(a) > ParseDateTime(b);
  }

  // Compare with a server text. One that can't be read is logged, and the answer is false.
  static bool IsBefore(DateTime t, std::string_view date);
  static bool IsBeforeEq(DateTime t, std::string_view date);
  static bool IsAfter(DateTime t, std::string_view date);
  static bool IsAfterEq(DateTime t, std::string_view date);
  // Both ends belong to the range.
  static bool IsInRange(DateTime t, std::string_view begin, std::string_view end);
  static bool IsInRange(DateTime t, DateTime begin, DateTime end) { return begin <= t && t <= end; }
  // The end of what never ends.
  static bool IsIndefinite(DateTime t);

  // For labels; empty when the text can't be read. The hours of more than a day start anew.
  static std::string ParseDateTimeText(std::string_view date);            // "2024/01/12 12:00"
  static std::string ParseTimeText(std::string_view span);                // "01:30:00"
  static std::string ParseTimeTextWithoutSeconds(std::string_view span);  // "01:30"
  // Makes each request's address a new one, so that no cache answers it.
  static std::string GetNowForURL();
};

}  // namespace app
