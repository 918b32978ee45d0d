#include "engine/rx/time.h"

namespace engine::rx {

Observable<Unit> EveryFrame(Phase phase) {
  return Observable<Unit>::Create([phase](const SinkPtr<Unit>& sink) {
    sink->Owns(FrameLoop::Current().Every(phase, [sink] { sink->OnNext({}); }));
  });
}

namespace {

// Each tick is scheduled from the previous one's due time, so that the period doesn't drift. `next` only holds the
// coming tick, as a timer may run for hours.
void Tick(const SinkPtr<uint64_t>& sink, const std::shared_ptr<SerialDisposable>& next, double due,
          std::optional<double> period, Clock clock, uint64_t count) {
  const auto& time = FrameLoop::Current().Time();
  const double now = clock == Clock::Game ? time.game : time.unscaled;
  *next = FrameLoop::Current().AfterSeconds(
      due - now,
      [=] {
        sink->OnNext(count);
        if (!period) return sink->OnCompleted();
        if (!sink->IsEnded()) Tick(sink, next, due + *period, period, clock, count + 1);
      },
      clock);
}

}  // namespace

Observable<uint64_t> Timer(double due, std::optional<double> period, Clock clock) {
  return Observable<uint64_t>::Create([=](const SinkPtr<uint64_t>& sink) {
    const auto& time = FrameLoop::Current().Time();
    const auto next = std::make_shared<SerialDisposable>();
    sink->Owns(Disposable([next] { next->Dispose(); }));
    Tick(sink, next, (clock == Clock::Game ? time.game : time.unscaled) + due, period, clock, 0);
  });
}

}  // namespace engine::rx
