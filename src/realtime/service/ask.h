// Requests to the realtime service as streams that give one result.

#pragma once

#include <functional>
#include <string>

#include "engine/errors.h"
#include "engine/rx/observable.h"

namespace realtime {

// Makes the request once somebody subscribes; the first answer is the result. A request that can't be made fails with
// `refusal`. Letting go stops the listening, not the service.
template <class R>
rx::Observable<R> Ask(rx::Observable<R> answer, std::function<bool()> request, std::string refusal) {
  return rx::Observable<R>::Create([=](const rx::SinkPtr<R>& sink) {
    sink->Owns(answer.First().Subscribe(sink->template Feed<R>([sink](const R& result) { sink->OnNext(result); })));
    if (!sink->IsEnded() && !request()) sink->OnError(std::make_exception_ptr(engine::InvalidOperation(refusal)));
  });
}

}  // namespace realtime
