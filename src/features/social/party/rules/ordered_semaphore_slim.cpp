#include "features/social/party/rules/ordered_semaphore_slim.h"

#include <utility>

#include "engine/errors.h"

namespace social {

engine::Task<> OrderedSemaphoreSlim::WaitAsync() {
  const auto own = permit;  // it may outlive the semaphore
  auto turn = co_await turns.LockAsync();
  *own = std::move(turn);
}

void OrderedSemaphoreSlim::Release() {
  if (!*permit) throw engine::InvalidOperation("The semaphore's only permit is free already.");
  const auto last = std::exchange(*permit, nullptr);  // the next waiter takes it when this goes
}

}  // namespace social
