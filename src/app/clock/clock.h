// A time that advances by itself, for whatever on the screen counts down. Set it to the server's time.

#pragma once

#include "engine/rx/property.h"
#include "engine/values/date_time.h"

namespace app {

class Clock {
 public:
  explicit Clock(engine::DateTime now);

  void Adjust(engine::DateTime now);
  // Stops telling the time; it goes on all the same.
  void Suspend() { isSuspended = true; }
  void Resume() { isSuspended = false; }

  // The time now, then in each frame.
  rx::Observable<engine::DateTime> ObserveUpdated() const { return now.Observe(); }
  // The same in whole seconds, each told once.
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
