#include "features/dungeons/dungeon_test.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "features/dungeons/stages/rules/time/dungeon_remain_time.h"
#include "features/dungeons/stages/rules/time/dungeon_timer.h"

namespace dungeons {

namespace {

using engine::TimeSpan;
using DungeonTimers = DungeonTest;

std::vector<DailyHours> Hours(std::initializer_list<std::pair<int, int>> pairs) {
  std::vector<DailyHours> hours;
  for (const auto& [from, to] : pairs) hours.push_back({TimeSpan(from, 0, 0), TimeSpan(to, 0, 0)});
  return hours;
}

TEST_F(DungeonTimers, JoinAdjacentWindows) {
  const struct {
    std::vector<DailyHours> hours;
    uint32_t closedDays;
    size_t count;
    TimeWindow first, last;
  } cases[] = {
      {Hours({{10, 12}, {18, 20}}), 0, 7, {January(1, 10), January(1, 12)}, {January(4, 10), January(4, 12)}},
      {Hours({{22, 2}}), 0, 7, {January(1, 22), January(2, 2)}, {January(7, 22), January(8, 2)}},
      {Hours({{10, 12}, {12, 14}}), 0, 4, {January(1, 10), January(1, 14)}, {January(4, 10), January(4, 12)}},
      {{}, 8, 2, {January(1, 4), January(3, 4)}, {January(4, 4), January(8, 4)}},  // closed on Wednesday
  };
  for (const auto& c : cases) {
    const auto windows = DungeonTimer(c.hours, DungeonLimitWeekday(c.closedDays)).PlayableDateTimeList();
    ASSERT_EQ(windows.size(), c.count);
    EXPECT_EQ(windows.front(), c.first);
    EXPECT_EQ(windows.back(), c.last);
  }
}

// The same hours follow on every day, so there is no date to announce.
TEST_F(DungeonTimers, HoursOfAWholeDayNeverClose) {
  for (const auto& hours : {Hours({{4, 4}}), Hours({{0, 12}, {12, 0}}), Hours({{4, 12}, {12, 20}, {20, 4}})}) {
    const DungeonTimer timer(hours);
    SetNow(January(20, 3));
    EXPECT_TRUE(timer.IsInTime());
    EXPECT_EQ(timer.RemainTime(), TimeSpan());
    SetNow(January(1, 12));
  }
  EXPECT_FALSE(DungeonTimer(Hours({{4, 4}}), DungeonLimitWeekday(64)).PlayableDateTimeList().empty());
}

// Every dungeon's page asks for it.
TEST_F(DungeonTimers, DayTurnsAtFourIfItsTimeCannotBeRead) {
  for (const auto& [text, hours] : {std::pair("05:00:00", 5), {"1c20", 2}, {"", 4}, {"soon", 4}}) {
    Master(support::Constant("daily_reset_time", text));
    EXPECT_EQ(DailyResetTime(), TimeSpan(hours, 0, 0)) << text;
  }
}

TEST_F(DungeonTimers, CountDownToTheNextOpeningOrClosing) {
  const DungeonTimer timer(Hours({{10, 12}, {18, 20}}));
  const struct {
    engine::DateTime now;
    bool isOpen;
    TimeSpan left;
  } cases[] = {{January(1, 11), true, {1, 0, 0}},
               {January(1, 12), true, {}},
               {January(1, 12, 0, 1), false, {5, 59, 59}},
               {January(9, 11), false, {}}};
  for (const auto& c : cases) {
    SetNow(c.now);
    EXPECT_EQ(timer.IsInTime(), c.isOpen) << c.now.ToString();
    EXPECT_EQ(timer.RemainTime(), c.left) << c.now.ToString();
  }
  EXPECT_TRUE(DungeonTimer(Hours({})).IsInTime());
}

TEST_F(DungeonTimers, WeekdaysChangeAtTheResetTime) {
  const DungeonLimitWeekday onlyMonday(95);
  SetNow(January(2, 3, 59));
  EXPECT_TRUE(onlyMonday.IsPlayableToday());
  EXPECT_FALSE(DungeonTimer::IsInPlayableTime(onlyMonday, Hours({{3, 5}})[0]));
  EXPECT_TRUE(DungeonTimer::IsInPlayableTime(onlyMonday, Hours({{22, 5}})[0]));
  SetNow(January(2, 4));
  EXPECT_FALSE(onlyMonday.IsPlayableToday());
}

TEST(DungeonRemainTime, FormatsDaysAsHours) {
  const DungeonRemainTime left(TimeSpan(26, 3, 4));
  EXPECT_EQ(left.GetFormatTimeString(), "26：03：04");
  EXPECT_EQ(left.GetOverDayRemainTimeString(January(2, 16, 30)), "01/02 16:30");
}

}  // namespace

}  // namespace dungeons
