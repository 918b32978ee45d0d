#include "engine/task/async_lock.h"

namespace engine {

struct AsyncLock::Queue : std::enable_shared_from_this<Queue> {
  std::deque<TaskSource<Hold>> waiting;
  std::weak_ptr<void> current;

  // Destroying the last copy passes the lock to the next waiter.
  Hold Give() {
    Hold hold(this, [queue = shared_from_this()](void*) { queue->PassOn(); });
    current = hold;
    return hold;
  }
  void PassOn() {
    current.reset();
    if (waiting.empty()) return;
    const auto next = waiting.front();
    waiting.pop_front();
    next.SetResult(Give());
  }
};

Task<AsyncLock::Hold> AsyncLock::LockAsync() {
  if (!queue) queue = std::make_shared<Queue>();
  if (queue->current.expired()) return Finished(queue->Give());
  return queue->waiting.emplace_back().GetTask();
}

}  // namespace engine
