// The signals at which a screen refreshes its draw buttons.

#pragma once

#include "engine/rx/subject.h"
#include "engine/values/date_time.h"

namespace economy {

class GachaClock {
 public:
  GachaClock();

  rx::Observable<rx::Unit> ObserveEverySecond() const { return seconds; }
  // Emits at the start of a game day, and when the server has set the clock back.
  rx::Observable<rx::Unit> ObserveChangeAppdate() const { return days; }

 private:
  void Sample();

  engine::DateTime previous;
  rx::Subject<rx::Unit> seconds, days;
  rx::CompositeDisposable subscriptions;
};

}  // namespace economy
