// Requests to the chat's relay that aren't cancelled with their caller: it would otherwise know channels that the
// client has forgotten.

#pragma once

#include "engine/task/task.h"

namespace social {

template <class T>
engine::Task<T> ToItsEnd(engine::Task<T> request) {
  request.Forget();
  return request;
}

}  // namespace social
