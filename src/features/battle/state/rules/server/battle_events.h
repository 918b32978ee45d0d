// Streams of the room's events by type. An event with unexpected content, or whose observer throws, is logged and
// skipped, so that it can't stop the battle.

#pragma once

#include <type_traits>

#include "engine/loop/callback_list.h"
#include "realtime/events/raise_event.h"

namespace battle {

// The type in which observers receive a T: a shared pointer for battle messages, which may be kept, and a value for
// others.
template <class T>
using EventContent = std::conditional_t<realtime::IsMessage<T>, std::shared_ptr<const T>, T>;

template <class T>
rx::Observable<EventContent<T>> OfCode(const rx::Observable<realtime::RaiseEventResult>& events,
                                       realtime::EvCode code) {
  return events.To<EventContent<T>>([code](rx::Sink<EventContent<T>>& sink, const realtime::RaiseEventResult& event) {
    if (event.evCode == code) engine::RunContained([&] { sink.OnNext(event.Cast<T>()); });
  });
}

// Doesn't replay earlier events.
template <class T>
rx::Observable<EventContent<T>> ObserveBattleEvent(realtime::EvCode code) {
  return OfCode<T>(realtime::RaiseEvent::ObserveEvent(), code);
}

}  // namespace battle
