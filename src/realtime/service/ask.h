// Sends requests to the realtime service that are answered by an event.

#pragma once

#include <functional>
#include <string>

#include "engine/errors.h"
#include "engine/task/waits.h"

namespace realtime {

// Sends `request` and returns the first answer. If `request` returns false, throws InvalidOperation with the text
// `refusal`. Cancelling the task doesn't cancel the request.
template <class R>
engine::Task<R> Ask(rx::Observable<R> answer, std::function<bool()> request, std::string refusal) {
  const auto answered = engine::FirstOf(answer);  // subscribes before the service can answer
  if (!answered.IsDone() && !request()) throw engine::InvalidOperation(refusal);
  co_return co_await answered;
}

}  // namespace realtime
