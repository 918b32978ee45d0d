// Runs a step whose failure mustn't stop the steps after it.

#pragma once

#include <type_traits>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/task/task.h"

namespace engine {

// Awaits the task that `start` returns. A failure is logged and returns an empty result; a cancellation is rethrown:
//   const auto model = co_await Contained([&] { return LoadModel(id, *anchor); });
template <class Start, class T = typename std::invoke_result_t<Start>::Result>
Task<T> Contained(Start start) {
  try {
    co_return co_await start();
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception&) {
    LogException(std::current_exception());
  }
  if constexpr (!std::is_void_v<T>) co_return T();
}

}  // namespace engine
