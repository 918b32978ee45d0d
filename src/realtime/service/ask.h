// Requests to the realtime service whose answer comes as an event.

#pragma once

#include <functional>
#include <string>

#include "engine/errors.h"
#include "engine/task/waits.h"

namespace realtime {

// The first answer is the result. A request that can't be made fails with `refusal`. Cancelling it stops the listening,
// not the service.
template <class R>
engine::Task<R> Ask(rx::Observable<R> answer, std::function<bool()> request, std::string refusal) {
  const auto answered = engine::FirstOf(answer);  // listens before the service can answer
  if (!answered.IsDone() && !request()) throw engine::InvalidOperation(refusal);
  co_return co_await answered;
}

}  // namespace realtime
