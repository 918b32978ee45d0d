// Sends and observes events in the client's current room. Sending returns whether the event was sent. Received events
// are emitted once a frame, to the current subscribers only.

#pragma once

#include <functional>

#include "engine/rx/observable.h"
#include "realtime/events/raise_event_result.h"

namespace realtime {

class RaiseEvent {
 public:
  static bool SendSelf(EvCode code, Content content = {});  // to the battle server, which answers
  static bool SendAll(EvCode code, Content content = {});
  static bool SendOthers(EvCode code, Content content = {});

  static rx::Observable<RaiseEventResult> ObserveEvent();
  static rx::Observable<RaiseEventResult> ObserveEventWithCode(EvCode code);

  // On subscription, sends a request and emits the first event with that code that comes back. There is no time-out.
  static rx::Observable<RaiseEventResult> SendAsObservable(EvCode code, std::function<bool(EvCode)> send);
};

}  // namespace realtime
