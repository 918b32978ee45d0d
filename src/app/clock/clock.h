// A clock that advances with the frames, for countdowns on the screen. Set it to the server's time.

#pragma once

#include "engine/rx/property.h"
#include "engine/values/date_time.h"

namespace app {

class Clock {
 public:
  explicit Clock(engine::DateTime now);

  void Adjust(engine::DateTime now);
  // Pauses the updates, not the time.
  void Suspend() { isSuspended = true; }
  void Resume() { isSuspended = false; }

  // Emits the current time, then the time of each frame.
  rx::Observable<engine::DateTime> ObserveUpdated() const { return now.Observe(); }
  // Emits the current time, then each new whole second.
  rx::Observable<engine::DateTime> ObserveEverySecond() const;

 private:
  void Advance();

  rx::ReactiveProperty<engine::DateTime> now;
  engine::DateTime start;
  double startedAt = 0;
  bool isSuspended = false;
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
