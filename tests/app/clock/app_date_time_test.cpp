/*
 * Checks the clock that follows the server's time, the parsing of the server's dates, and the game
 * days, weeks and resets that are derived from them. Dates arrive as hexadecimal Unix seconds or
 * as written dates, and are read in a time zone nine hours ahead of UTC until another is set. The
 * fixture resets the process state after its tests, as the GameDay tests rely on that zone.
 */
#include "app/clock/app_date_time.h"

#include <gtest/gtest.h>

#include "app/clock/clock.h"
#include "app/clock/game_day.h"
#include "app/singleton.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/elapsed_time.h"
#include "engine/loop/frame_loop.h"

namespace app {
namespace {

using engine::DateTime;
using engine::DayOfWeek;

class AppDateTimeTest : public testing::Test {
 protected:
  ~AppDateTimeTest() { Hanger::ResetProcessState(); }
  engine::FrameLoop loop;
};

TEST_F(AppDateTimeTest, SynchronisesWithTheServer) {
  std::vector<DateTime> adjusted;
  AppDateTime::ObserveTimeAdjusted().Subscribe([&](DateTime time) { adjusted.push_back(time); }).Forget();
  AppDateTime::SyncServerTimeFromUnix("1705028400.25");
  const auto synced = DateTime(2024, 1, 12, 12).AddSeconds(0.25);
  EXPECT_EQ(AppDateTime::Now(), synced);
  EXPECT_EQ(adjusted, std::vector{synced});
  loop.Step(2.5);
  EXPECT_EQ(AppDateTime::Now(), synced.AddSeconds(2.5));
  // The clock stands at 1705028402.75, and the fraction is dropped.
  EXPECT_EQ(AppDateTime::ToUnixTime(), 1705028402);

  EXPECT_THROW(AppDateTime::SyncServerTimeFromUnix("soon"), engine::FormatError);
  const engine::LogCapture log;
  // Empty text is only logged, while unreadable text throws. The clock runs on after both.
  AppDateTime::SyncServerTimeFromUnix("");
  EXPECT_TRUE(log.Contains("Sync failed"));
  EXPECT_EQ(AppDateTime::Now(), synced.AddSeconds(2.5));
}

// A client can stop for a minute, such as during a call on a phone.
TEST_F(AppDateTimeTest, StalledFramesDontDelayTheClock) {
  AppDateTime::SyncServerTimeFromUnix("1705028400");
  const Clock countdown(AppDateTime::Now());
  // The frame itself counts for less than a second, so a clock that added up frame times would now
  // be about a minute late.
  engine::StepAfter(loop, 60);
  EXPECT_LT(loop.Time().unscaled, 1) << "and nothing jumps on the screen";
  EXPECT_EQ(AppDateTime::Now(), DateTime(2024, 1, 12, 12, 1));
  std::optional<DateTime> shown;
  // Subscribing emits the current time at once, so no further step is needed.
  countdown.ObserveUpdated().Subscribe([&](DateTime time) { shown = time; }).Forget();
  EXPECT_EQ(shown, DateTime(2024, 1, 12, 12, 1));
}

TEST_F(AppDateTimeTest, ParsesServerDates) {
  // FFFFFFFFFFFFFFFF is read as the signed number -1, a second before the epoch. 7FFFFFFFFFFFFFFF
  // is beyond the last possible date, and 17 digits don't fit into 64 bits.
  struct {
    const char* text;
    std::optional<DateTime> date;
  } cases[] = {
      {"0", DateTime(1970, 1, 1, 9)},
      {"65A0AB30", DateTime(2024, 1, 12, 12)},
      {"0x65a0ab30", DateTime(2024, 1, 12, 12)},
      {"FFFFFFFFFFFFFFFF", DateTime(1970, 1, 1, 8, 59, 59)},
      {"F665BA70", DateTime(2100, 12, 31)},  // more than 31 bits
      {"2024-01-12 12:00:00", DateTime(2024, 1, 12, 12)},
      {"", {}},
      {"tomorrow", {}},
      {"7FFFFFFFFFFFFFFF", {}},
      {"10000000000000000", {}},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(AppDateTime::TryParseDateTime(c.text), c.date) << c.text;
    if (!c.date) {
      EXPECT_THROW(AppDateTime::ParseDateTime(c.text), engine::FormatError) << c.text;
    }
  }
  for (const char* text : {"0", "65A0AB30", "F665BA70"})
    EXPECT_EQ(AppDateTime::GetUtcHexText(AppDateTime::ParseDateTime(text)), text);

  // 65A0AB30 is 3:00 in UTC, and so 1:30 here. The time texts below are durations, which the zone
  // doesn't shift: 15F90 is 90000 seconds, or 25 hours.
  AppDateTime::SetTimeZone(-1.5);
  EXPECT_EQ(AppDateTime::ParseDateTime("65A0AB30"), DateTime(2024, 1, 12, 1, 30));
  EXPECT_EQ(AppDateTime::ParseTimeText("15F90"), "01:00:00") << "the whole day is dropped";
  EXPECT_EQ(AppDateTime::ParseTimeTextWithoutSeconds("01:30:00"), "01:30");
  EXPECT_EQ(AppDateTime::ParseTimeText("?"), "");
}

TEST_F(AppDateTimeTest, ComparesWithServerDates) {
  const DateTime noon(2024, 1, 12, 12);
  EXPECT_TRUE(AppDateTime::IsInRange(noon, "65A0AB30", "65A0AB30")) << "both ends belong to it";
  // IsBefore is strict: the same second isn't before itself, but 65A0AB31 is one second later.
  EXPECT_FALSE(AppDateTime::IsBefore(noon, "65A0AB30"));
  EXPECT_TRUE(AppDateTime::IsBefore(noon, "65A0AB31"));
  const engine::LogCapture log;
  // A date that can't be read makes the answer false and is logged, rather than thrown.
  EXPECT_FALSE(AppDateTime::IsInRange(noon, "0", "never"));
  EXPECT_TRUE(log.Contains("never"));
}

TEST(GameDay, BeginsAtFour) {
  EXPECT_EQ(Appdate(DateTime(2024, 1, 31, 3, 59, 59)), DateTime(2024, 1, 30, 4));
  EXPECT_EQ(Appdate(DateTime(2024, 1, 31, 4)), DateTime(2024, 1, 31, 4));
  // The earliest date has no previous day to fall back to, so it stays on its own.
  EXPECT_EQ(Appdate(DateTime()), DateTime(1, 1, 1, 4));
  // Midnight of January 31st: as a moment it is part of the previous game day, as a calendar day it is the 31st.
  EXPECT_EQ(Appdate("65B90EF0"), DateTime(2024, 1, 30, 4));
  EXPECT_EQ(Appday("65B90EF0"), DateTime(2024, 1, 31, 4));
  // 3:00 on February 1st still belongs to the game day of January 31st. That equals the Appday of
  // this text, but not its Appdate, which is the 30th.
  EXPECT_TRUE(IsSameAppday("65B90EF0", DateTime(2024, 2, 1, 3)));
  EXPECT_FALSE(IsSameAppdate("65B90EF0", DateTime(2024, 2, 1, 3)));
  EXPECT_FALSE(IsSameAppdate("", DateTime())) << "it never happened, and no error is logged";
}

TEST(GameDay, WeeksBeginOnMonday) {
  const DateTime monday(2024, 1, 29);
  EXPECT_FALSE(IsSameWeek(monday.AddDays(-1), monday));
  // 6.9 days later is Sunday, 21:36.
  EXPECT_TRUE(IsSameWeek(monday, monday.AddDays(6.9)));
  // Here game days count: at 3:00 on Monday, it is still Sunday's game day, and so the previous
  // week.
  EXPECT_FALSE(IsSameWeekdate(monday.AddHours(3), monday.AddHours(4)));
}

TEST(GameDay, LatestReset) {
  const DateTime monday(2024, 1, 29);
  // A reset counts from its very moment: Monday 4:00 gives itself, while Monday 3:00 gives the
  // Monday before.
  struct {
    DateTime moment;
    DateTime reset;
  } weekly[] = {
      {monday.AddDays(2).AddHours(10), monday.AddHours(4)},
      {monday.AddHours(3), monday.AddDays(-7).AddHours(4)},
      {monday.AddHours(4), monday.AddHours(4)},
      {monday.AddDays(6), monday.AddHours(4)},
  };
  for (const auto& c : weekly)
    EXPECT_EQ(GetLastDayOfWeek(c.moment, DayOfWeek::Monday, 4), c.reset) << c.moment.ToString();
  EXPECT_EQ(GetLastDayOfMonth(DateTime(2024, 3, 1, 3), 1, 4), DateTime(2024, 2, 1, 4));
  // February has no 31st, so the latest one is January's.
  EXPECT_EQ(GetLastDayOfMonth(DateTime(2024, 2, 10), 31, 4), DateTime(2024, 1, 31, 4));
}

}  // namespace
}  // namespace app
