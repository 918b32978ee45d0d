#include "engine/values/time_span.h"

#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/text/format.h"

namespace engine {
namespace {

constexpr TimeSpan DayAndHour(25, 2, 3);

TEST(TimeSpan, ComponentsAndTotals) {
  EXPECT_EQ(DayAndHour.Days(), 1);
  EXPECT_EQ(DayAndHour.Hours(), 1);
  EXPECT_EQ((-DayAndHour).Seconds(), -3);
  EXPECT_DOUBLE_EQ(TimeSpan::FromMinutes(90).TotalHours(), 1.5);
  EXPECT_THROW(TimeSpan::FromDays(std::numeric_limits<double>::quiet_NaN()), ArgumentOutOfRange);
  EXPECT_THROW(TimeSpan::FromDays(1e12), ArgumentOutOfRange);
}

TEST(TimeSpan, Formats) {
  struct {
    TimeSpan span;
    const char *format, *expected;
  } cases[] = {{DayAndHour, "{0:hh\\:mm\\:ss}", "01:02:03"}, {DayAndHour, "{0}", "1.01:02:03"},
               {-TimeSpan(0, 0, 90), "{0}", "-00:01:30"},    {TimeSpan::FromSeconds(0.5), "{0}", "00:00:00.5000000"},
               {DayAndHour, "{0:d' days 'h}", "1 days 1"},   {TimeSpan::FromSeconds(1.25), "{0:s\\.ff}", "1.25"}};
  for (const auto& c : cases) EXPECT_EQ(Format(c.format, c.span), c.expected);
}

TEST(TimeSpan, Parses) {
  struct {
    const char* text;
    std::optional<TimeSpan> expected;
  } cases[] = {{"1.01:02:03", DayAndHour},
               {"01:02", TimeSpan(1, 2, 0)},
               {"-00:01:30", TimeSpan(0, 0, -90)},
               {"0:0:0.5", TimeSpan::FromSeconds(0.5)},
               {"2", TimeSpan(48, 0, 0)},
               {"24:00", {}},
               {"1:60", {}},
               {"1:", {}},
               {"", {}},
               {"1:2:3:4", {}},
               {"1:2:3.", {}},
               {"abc", {}},
               {"1.2", {}}};
  for (const auto& c : cases) EXPECT_EQ(TimeSpan::Parse(c.text), c.expected) << c.text;
}

}  // namespace
}  // namespace engine
