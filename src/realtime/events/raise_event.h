// Events of the room that the client is in. Sending answers whether the event went out; what the others and the battle
// server say arrives once a frame, and only to who listens at that moment.

#pragma once

#include <functional>

#include "engine/rx/observable.h"
#include "realtime/events/raise_event_result.h"

namespace realtime {

class RaiseEvent {
 public:
  static bool SendSelf(EvCode code, Content content = {});  // for the battle server, which answers
  static bool SendAll(EvCode code, Content content = {});
  static bool SendOthers(EvCode code, Content content = {});

  static rx::Observable<RaiseEventResult> ObserveEvent();
  static rx::Observable<RaiseEventResult> ObserveEventWithCode(EvCode code);

  // Sends once somebody subscribes and gives the first event of that code that comes back. There is no time-out.
  static rx::Observable<RaiseEventResult> SendAsObservable(EvCode code, std::function<bool(EvCode)> send);
};

}  // namespace realtime
