// The room's events by type. An event with other content, and whatever an observer throws, is logged and skipped, so
// that one bad event never stops the battle.

#pragma once

#include <type_traits>

#include "engine/loop/callback_list.h"
#include "realtime/events/raise_event.h"

namespace battle {

// How a T is delivered: battle messages as shared pointers that may be kept, everything else by value.
template <class T>
using EventContent = std::conditional_t<realtime::IsMessage<T>, std::shared_ptr<const T>, T>;

template <class T>
rx::Observable<EventContent<T>> OfCode(const rx::Observable<realtime::RaiseEventResult>& events,
                                       realtime::EvCode code) {
  return events.To<EventContent<T>>([code](rx::Sink<EventContent<T>>& sink, const realtime::RaiseEventResult& event) {
    if (event.evCode == code) engine::RunContained([&] { sink.OnNext(event.Cast<T>()); });
  });
}

// Live: who subscribes later misses the event.
template <class T>
rx::Observable<EventContent<T>> ObserveBattleEvent(realtime::EvCode code) {
  return OfCode<T>(realtime::RaiseEvent::ObserveEvent(), code);
}

}  // namespace battle
