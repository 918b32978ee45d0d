#include "engine/values/date_time.h"

#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/text/format.h"

namespace engine {
namespace {

const DateTime Noon(2024, 1, 12, 12, 0, 0);

TEST(DateTime, CountsTicksFromTheYearOne) {
  EXPECT_EQ(DateTime().ToString("yyyy-MM-dd HH:mm:ss"), "0001-01-01 00:00:00");
  EXPECT_EQ(DateTime::Max().ToString("yyyy-MM-dd HH:mm:ss.fffffff"), "9999-12-31 23:59:59.9999999");
  EXPECT_EQ(DateTime(1970, 1, 1).Ticks(), 621355968000000000);
  EXPECT_EQ(DateTime::FromUnixSeconds(0x65A0AB30 + 9 * 3600), Noon);
  EXPECT_EQ(Noon.ToUnixSeconds(), 1705060800);
  EXPECT_EQ(Noon.DayOfWeek(), DayOfWeek::Friday);
}

TEST(DateTime, AddedFractionsAreRoundedToMilliseconds) {
  struct {
    double seconds;
    const char* expected;
  } cases[] = {{0.0004, "12:00:00.0000000"},
               {0.0005, "12:00:00.0010000"},
               {-0.0005, "11:59:59.9990000"},
               {1.25, "12:00:01.2500000"}};
  for (const auto& c : cases) EXPECT_EQ(Noon.AddSeconds(c.seconds).ToString("HH:mm:ss.fffffff"), c.expected);
  EXPECT_EQ(Noon.AddHours(-12.5), DateTime(2024, 1, 11, 23, 30));
}

TEST(DateTime, InvalidDatesThrow) {
  EXPECT_THROW(DateTime(2023, 2, 29), ArgumentOutOfRange);
  EXPECT_THROW(DateTime(2023, 1, 1, 24), ArgumentOutOfRange);
  EXPECT_THROW(DateTime() - TimeSpan(1), ArgumentOutOfRange);
  EXPECT_THROW(DateTime::Max() + TimeSpan(1), ArgumentOutOfRange);
  EXPECT_THROW(Noon.AddDays(1e300), ArgumentOutOfRange);
  EXPECT_THROW(Noon - TimeSpan(std::numeric_limits<int64_t>::min()), ArgumentOutOfRange);
  EXPECT_THROW(DateTime::FromUnixSeconds(std::numeric_limits<int64_t>::max()), ArgumentOutOfRange);
}

TEST(DateTime, FormatsByPattern) {
  const DateTime date = DateTime(2024, 3, 5, 15, 7, 9) + TimeSpan(1'234'567);
  struct {
    const char *format, *expected;
  } cases[] = {{"{0}", "03/05/2024 15:07:09"},
               {"{0:yyyy-MM-dd HH:mm:ss}", "2024-03-05 15:07:09"},
               {"{0:yyyyMMdd_HHmmssff}", "20240305_15070912"},
               {"{0:MM/dd hh:mm tt}", "03/05 03:07 PM"},
               {"{0:yy M/d H:m}", "24 3/5 15:7"},
               {"{0:MMMM d, dddd (ddd)}", "March 5, Tuesday (Tue)"},
               {"{0:'day' d\\d}", "day 5d"}};
  for (const auto& c : cases) EXPECT_EQ(Format(c.format, date), c.expected);
}

TEST(DateTime, ParsesCommonFormats) {
  struct {
    const char* text;
    std::optional<DateTime> expected;
  } cases[] = {{"2024-01-12 12:00:00", Noon},
               {"2024/1/12 12:00", Noon},
               {"01/12/2024 12:00:00", Noon},
               {"2024-01-12T12:00:00", Noon},
               {"2024/01/12", Noon.Date()},
               {"2024/02/30", {}},
               {"2024/01", {}},
               {"2024/01/12 25:00", {}},
               {"tomorrow", {}},
               {"", {}},
               {"2024/01/12 noon", {}},
               {"99999/01/12", {}}};
  for (const auto& c : cases) EXPECT_EQ(DateTime::Parse(c.text), c.expected) << c.text;
}

}  // namespace
}  // namespace engine
