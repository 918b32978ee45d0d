/*
 * Turns a counter into progress towards a goal. MissionGoal::Progress picks the count for the
 * goal's term and adjusts it, and IsReachedBy compares the result with the target. Both ask
 * Direction(), because best times are judged the other way round, so they must be used together.
 */
#include "features/goals/missions/rules/mission_progress.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "master/look_up.h"
#include "pmaster/condition.pb.h"
#include "pmaster/event.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

// An unreadable update time becomes a default DateTime, which makes the counter as old as
// possible. Without `isInherit`, a counter last updated before the start date is outdated.
bool IsOutdated(const pmisc::ConditionProgress& counter, const ProgressParameter& parameter, engine::DateTime now) {
  const auto updated = app::AppDateTime::TryParseDateTime(counter.last_update()).value_or(engine::DateTime());
  if (parameter.isDailyReset && !app::IsSameAppdate(counter.last_update(), now)) return true;
  return !parameter.isInherit && updated < parameter.inheritStartDate;
}

}  // namespace

ProgressParameter ProgressParameter::Of(const pmaster::EventMission& mission, const pmaster::EventMissionGroup& group) {
  return {mission.daily_reset() != 0, mission.inherit_progress() != 0,
          app::AppDateTime::ParseDateTime(group.open_date())};
}

uint32_t CounterValue(const pmisc::ConditionProgress& counter, MissionTermType term, engine::DateTime now) {
  if (term == MissionTermType::Default) return counter.progress();
  if (term == MissionTermType::Day)
    return app::IsSameAppdate(counter.last_update(), now) ? counter.daily_progress() : 0;
  return app::IsSameWeekdate(counter.last_update(), now) ? counter.weekly_progress() : 0;
}

MissionProgressDirection MissionGoal::Direction() const {
  const auto category = categoryId != 0 ? master::Find<pmaster::ConditionCategory>(categoryId) : nullptr;
  const bool isBestTime = category && category->condition_type_id() == proto::ConditionTypeID::TowerExTimeAttack;
  return isBestTime ? MissionProgressDirection::Reverse : MissionProgressDirection::Default;
}

uint32_t MissionGoal::Progress(const pmisc::ConditionProgress& counter, engine::DateTime now) const {
  const uint32_t value = CounterValue(counter, term, now);
  // A best time is returned as it is, without start value, parameter or limit.
  if (Direction() == MissionProgressDirection::Reverse) return value;
  // The comparison with `startValue` must precede the subtraction, which would wrap around below
  // zero. With a start of 30 and a target of 10, a counter of 37 gives 7 and one of 45 gives 10.
  if (value < startValue || (parameter && IsOutdated(counter, *parameter, now))) return 0;
  return std::min(value - startValue, typeValue);
}

bool MissionGoal::IsReachedBy(uint32_t progress) const {
  // 0 means that there is no time yet. For a target of 300, 280 reaches the goal and 310 doesn't.
  if (Direction() == MissionProgressDirection::Reverse) return progress > 0 && progress <= typeValue;
  return progress >= typeValue;
}

app::RecordPtr<pmisc::ConditionProgress> MissionUserService::GetConditionProgress(uint32_t typeId, uint32_t groupId) {
  return app::FindRecord(app::StoredContext::Instance().Get<proto::StoredConditionProgress>(), KeyOf(typeId, groupId));
}

// Also null if the master data lacks the category.
app::RecordPtr<pmisc::ConditionProgress> MissionUserService::GetCategoryProgress(uint32_t categoryId) {
  const auto category = master::Find<pmaster::ConditionCategory>(categoryId);
  if (!category) return nullptr;
  return GetConditionProgress(category->condition_type_id(), category->condition_group_id());
}

}  // namespace goals
