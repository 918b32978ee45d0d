// Lets one task in at a time, strictly in the order in which they asked. Unlike engine::AsyncLock's hold, the permit is
// given back by hand, from wherever the work ends:
//
//   co_await semaphore.WaitAsync();
//   …
//   semaphore.Release();

#pragma once

#include "engine/task/async_lock.h"

namespace social {

class OrderedSemaphoreSlim {
 public:
  engine::Task<> WaitAsync();
  // An engine::InvalidOperation while the permit is free.
  void Release();
  int CurrentCount() const { return *permit ? 0 : 1; }  // of free permits

 private:
  engine::AsyncLock turns;
  std::shared_ptr<engine::AsyncLock::Hold> permit = std::make_shared<engine::AsyncLock::Hold>();
};

}  // namespace social
