/*
 * Counts, from stored records and master data, the daily and important missions whose rewards wait
 * for the player. Of takes the first important group that isn't complete, lets CountImportant add
 * each of its missions to the sum, and then adds the daily missions that IsDailyRewardWaiting
 * accepts. Both helpers get the progress through FindCounter and read from the mission's own
 * record whether the reward was received.
 */
#include "features/goals/missions/rules/mission_summary.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "master/master_cache.h"
#include "master/queries/missions.h"
#include "pmaster/condition.pb.h"
#include "pmaster/mission.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

// Counters are stored by condition type and group, so the category is first translated to that
// pair. Returns null if the category is unknown or has no counter; the callers treat both as a
// condition that isn't met.
app::RecordPtr<pmisc::ConditionProgress> FindCounter(const app::StoredContext& stored, uint32_t categoryId) {
  const auto category = master::MasterCache::GetConditionCategory(categoryId);
  if (!category) return nullptr;
  return app::FindRecordIf(stored.Get<proto::StoredConditionProgress>(), [&](const auto& counter) {
    return counter.condition_type_id() == category->condition_type_id() &&
           counter.condition_group_id() == category->condition_group_id();
  });
}

bool IsDailyRewardWaiting(const app::StoredContext& stored, const pmaster::DailyMission& mission) {
  const auto now = app::AppDateTime::Now();
  const auto counter = FindCounter(stored, mission.condition_category_id());
  if (!counter || counter->daily_progress() < mission.type_value()) return false;
  // The daily progress belongs to the day of the last update, so a full count from yesterday must
  // not earn today's reward.
  if (!app::IsSameAppdate(counter->last_update(), now)) return false;
  return !app::FindRecordIf(stored.Get<proto::StoredDailyMission>(), [&](const auto& record) {
    return record.mission_id() == mission.id() && record.complete() != 0 && app::IsSameAppday(record.day(), now);
  });
}

void CountImportant(const app::StoredContext& stored, const pmaster::ImportantMission& mission, MissionSummary& sum) {
  const auto record = app::FindRecordIf(stored.Get<proto::StoredImportantMission>(),
                                        [&](const auto& each) { return each.mission_id() == mission.id(); });
  const auto counter = FindCounter(stored, mission.condition_category_id());
  // Without inherited progress, only what came after the stored start counts: with a start of 5
  // and a type_value of 3, the mission is met at 8.
  const uint64_t start = record && mission.inherit_progress() == 0 ? record->start_progress() : 0;
  const bool isReceived = record && record->complete() != 0;
  const bool isMet = counter && counter->progress() >= start + mission.type_value();

  ++sum.importantCount;
  if (isReceived || isMet) ++sum.importantClearedCount;
  if (!isReceived && isMet) ++sum.importantCompleteCount;
}

}  // namespace

MissionSummary MissionSummary::Of(const app::StoredContext& stored) {
  MissionSummary sum;
  const auto group = app::FindRecordIf(stored.Get<proto::StoredImportantMissionGroup>(),
                                       [](const auto& each) { return each.complete() == 0; });
  if (group) {
    sum.importantGroupId = group->group_id();
    for (const auto* const mission : master::MissionMaster::FindAllImportantMissionByGroupId(group->group_id())) {
      CountImportant(stored, *mission, sum);
    }
  }
  sum.completeCount = sum.importantCompleteCount;
  for (const auto* const mission : master::MissionMaster::FindAllDailyMission()) {
    if (IsDailyRewardWaiting(stored, *mission)) ++sum.completeCount;
  }
  return sum;
}

}  // namespace goals
