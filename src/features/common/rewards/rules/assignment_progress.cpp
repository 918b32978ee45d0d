/*
 * Mirrors the stored condition progress into one reactive counter per condition. The subscription
 * made in the constructor writes to the counters, and whichever comes first, a record or an
 * observer, creates the counter through Counter.
 */
#include "features/common/rewards/rules/assignment_progress.h"

#include "app/stored_data/table_changes.h"
#include "proto/stored_data.pb.h"

namespace common {

AssignmentProgressRepositoryByStoredContext::AssignmentProgressRepositoryByStoredContext(
    const app::StoredContext& stored) {
  subscriptions << app::ObserveTableChanges<proto::StoredConditionProgress>(stored).Subscribe(
      [this](const auto& change) {
        for (const auto& record : change.put)
          Counter({record->condition_type_id(), record->condition_group_id()}).Set(record->progress());
      });
}

rx::ReactiveProperty<uint32_t>& AssignmentProgressRepositoryByStoredContext::Counter(AssignmentProgressKey key) {
  const auto initial = key.IsRanking() ? std::nullopt : std::optional<uint32_t>(0);
  // An existing counter keeps its value here, since try_emplace ignores the initial value for a
  // known key.
  return progresses.try_emplace(key, initial).first->second;
}

}  // namespace common
