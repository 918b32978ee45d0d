// The server's progress counters, by condition.

#pragma once

#include <map>

#include "engine/rx/property.h"
#include "features/common/rewards/rules/assignment.h"

namespace app {
class StoredContext;
}  // namespace app

namespace common {

class AssignmentProgressRepositoryByStoredContext {
 public:
  explicit AssignmentProgressRepositoryByStoredContext(const app::StoredContext& stored);

  // Emits the current value, then changes. A counter starts at 0; a rank emits nothing until the server has sent one.
  rx::Observable<uint32_t> ObserveCurrentProgress(AssignmentProgressKey key) { return Counter(key); }

 private:
  rx::ReactiveProperty<uint32_t>& Counter(AssignmentProgressKey key);

  std::map<AssignmentProgressKey, rx::ReactiveProperty<uint32_t>> progresses;
  rx::CompositeDisposable subscriptions;
};

}  // namespace common
