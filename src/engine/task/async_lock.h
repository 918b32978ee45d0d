// A first-in, first-out mutex for tasks.
//
//   const auto hold = co_await lock.LockAsync();  // until it is destroyed

#pragma once

#include <deque>
#include <memory>

#include "engine/task/task.h"

namespace engine {

class AsyncLock {
 public:
  using Hold = std::shared_ptr<void>;
  Task<Hold> LockAsync();

 private:
  struct Queue;
  std::shared_ptr<Queue> queue;
};

}  // namespace engine
