#include "app/clock/clock.h"

#include "engine/loop/frame_loop.h"

namespace app {

using engine::DateTime;
using engine::FrameLoop;

Clock::Clock(DateTime now) {
  Adjust(now);
  subscriptions << FrameLoop::Current().Every(engine::Phase::Update, [this] { Advance(); });
}

void Clock::Adjust(DateTime time) {
  start = time;
  startedAt = FrameLoop::Current().Time().unscaled;
  now = time;
}

void Clock::Advance() {
  if (!isSuspended) now = start.AddSeconds(FrameLoop::Current().Time().unscaled - startedAt);
}

rx::Observable<DateTime> Clock::ObserveEverySecond() const {
  return ObserveUpdated()
      .Select([](DateTime time) { return DateTime(time.Ticks() - time.Ticks() % engine::TimeSpan::TicksPerSecond); })
      .DistinctUntilChanged();
}

}  // namespace app
