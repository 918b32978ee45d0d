#include "world/conditions.h"

#include "features/goals/missions/rules/mission_progress.h"
#include "master/look_up.h"
#include "pmaster/condition.pb.h"
#include "world/season_missions.h"

namespace world {

void CountCondition(Request& request, proto::ConditionTypeID::Enum type, uint32_t amount, uint32_t groupId) {
  using goals::MissionTermType;
  if (amount == 0) return;
  UpdateSeasonMissions(request);  // a new week's missions must not count what came before this
  auto& counters = *request.Data().mutable_condition_progress()->mutable_list();
  auto& counter = counters[goals::MissionUserService::KeyOf(type, groupId)];
  counter.set_condition_type_id(type);
  counter.set_condition_group_id(groupId);
  counter.set_progress(counter.progress() + amount);
  counter.set_daily_progress(goals::CounterValue(counter, MissionTermType::Day, request.Now()) + amount);
  counter.set_weekly_progress(goals::CounterValue(counter, MissionTermType::Weekly, request.Now()) + amount);
  counter.set_last_update(request.Date());
}

pmisc::ConditionProgress CounterOf(Request& request, uint32_t categoryId) {
  const auto& category = Existing(master::Find<pmaster::ConditionCategory>(categoryId));
  const auto& counters = request.Data().condition_progress().list();
  const auto found =
      counters.find(goals::MissionUserService::KeyOf(category.condition_type_id(), category.condition_group_id()));
  return found == counters.end() ? pmisc::ConditionProgress() : found->second;
}

}  // namespace world
