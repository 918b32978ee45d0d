#include "app/clock/clock.h"

#include "engine/loop/elapsed_time.h"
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
  startedAt = engine::ElapsedSeconds();
  now = time;
}

void Clock::Advance() {
  if (!isSuspended) now = start.AddSeconds(engine::ElapsedSeconds() - startedAt);
}

rx::Observable<DateTime> Clock::ObserveEverySecond() const {
  return ObserveUpdated()
      .Select([](DateTime time) { return DateTime(time.Ticks() - time.Ticks() % engine::TimeSpan::TicksPerSecond); })
      .DistinctUntilChanged();
}

}  // namespace app
