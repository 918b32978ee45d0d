// Runs requests to the chat relay to their end, even if the caller is cancelled. Otherwise the relay would keep
// channels that the client has forgotten.

#pragma once

#include "engine/task/task.h"

namespace social {

template <class T>
engine::Task<T> ToItsEnd(engine::Task<T> request) {
  request.Forget();
  return request;
}

}  // namespace social
