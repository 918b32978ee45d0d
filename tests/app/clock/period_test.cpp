/*
 * Checks Period, a span that may lack either end, Grace, the time left of it, and Clock, which
 * emits the time at each frame and at each new second. A period includes both its ends and
 * compares whole seconds.
 */
#include "app/clock/period.h"

#include <gtest/gtest.h>

#include "app/clock/clock.h"
#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/localization.h"

namespace app {
namespace {

using engine::DateTime;
using engine::TimeSpan;

const DateTime noon(2024, 1, 12, 12);
const TimeSpan second(0, 0, 1);

TEST(Period, ContainsMomentsAndTellsTheTimeLeft) {
  // Each period is asked about the second before noon, noon, and one and two seconds later. The
  // grace is taken at the second before noon, so an end at noon + second leaves two seconds, and a
  // period without an end leaves infinite time.
  struct {
    const char* name;
    Period period;
    bool before, atStart, atEnd, after;
    Grace grace;
  } cases[] = {
      {"points", Period::ByPoints(noon, noon + second), false, true, true, false, Grace(second + second)},
      {"since", Period::Since(noon), false, true, true, true, Grace::Infinite()},
      {"until", Period::Until(noon + second), true, true, true, false, Grace(second + second)},
      {"unlimited", Period::Unlimited(), true, true, true, true, Grace::Infinite()},
      {"empty", Period::Empty(), false, false, false, false, Grace(TimeSpan())},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(c.period.Contains(noon - second), c.before) << c.name;
    EXPECT_EQ(c.period.Contains(noon), c.atStart) << c.name;
    EXPECT_EQ(c.period.Contains(noon + second), c.atEnd) << c.name;
    EXPECT_EQ(c.period.Contains(noon + second + second), c.after) << c.name;
    EXPECT_EQ(c.period.GetGrace(noon - second), c.grace) << c.name;
  }
  EXPECT_EQ(Period::Until(noon).GetGrace(noon + second), Grace(TimeSpan())) << "never negative";
}

TEST(Period, IgnoresFractionsOfASecond) {
  // As given, the start is after the end, but both are cut to noon, which leaves a valid period of
  // that one second. A start that is a whole second late throws.
  EXPECT_TRUE(Period::ByPoints(noon.AddSeconds(0.9), noon.AddSeconds(0.1)).Contains(noon));
  EXPECT_THROW(Period::ByPoints(noon + second, noon), engine::ArgumentError);
}

TEST(Grace, SortsAndFormatsTheTimeLeft) {
  // Infinite is less than even no time left, so an ascending sort puts it first.
  EXPECT_LT(Grace::Infinite(), Grace(TimeSpan()));
  EXPECT_LT(Grace(TimeSpan()), Grace(second));

  const engine::TextsInTest texts({{"Minutes", "{0} min"}, {"Hours", "{0} h"}, {"Days", "{0} d"}});
  // The largest unit that fits is used and rounded down: 59:59 is 59 minutes, and 25 hours are 1
  // day. Less than a minute is 0 minutes.
  struct {
    TimeSpan left;
    const char* text;
  } cases[] = {
      {TimeSpan(0, 0, 30), "0 min"}, {TimeSpan(0, 59, 59), "59 min"}, {TimeSpan(1, 0, 0), "1 h"},
      {TimeSpan(23, 59, 0), "23 h"}, {TimeSpan(25, 0, 0), "1 d"},
  };
  for (const auto& c : cases) EXPECT_EQ(Grace(c.left).ToText().ToString(), c.text);
}

TEST(Clock, EmitsEachSecondOnce) {
  engine::FrameLoop loop;
  Clock clock(noon.AddSeconds(0.5));
  std::vector<DateTime> frames, seconds;
  rx::CompositeDisposable subscriptions;
  subscriptions << clock.ObserveUpdated().Subscribe([&](DateTime time) { frames.push_back(time); })
                << clock.ObserveEverySecond().Subscribe([&](DateTime time) { seconds.push_back(time); });
  loop.Step(0.25);
  loop.Step(0.25);
  // The first value comes on subscribing, the others from the two steps.
  EXPECT_EQ(frames, (std::vector{noon.AddSeconds(0.5), noon.AddSeconds(0.75), noon.AddSeconds(1)}));
  // The first second is the start without its fraction. 0.75 is still in that second and emits
  // nothing; the next step reaches noon + second.
  EXPECT_EQ(seconds, (std::vector{noon, noon + second}));

  clock.Suspend();
  loop.Step(10);
  EXPECT_EQ(frames.size(), 3u);
  clock.Resume();
  // A step of no length suffices to emit again: 1 second before the pause and 10 during it make
  // 11.
  loop.Step(0);
  EXPECT_EQ(frames.back(), noon.AddSeconds(11)) << "suspended time counts";
  clock.Adjust(noon);
  // Adjusting emits at once, without a step, even when the time goes back.
  EXPECT_EQ(seconds.back(), noon);
}

}  // namespace
}  // namespace app
