// Checks for all kinds of missions.

#pragma once

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "features/goals/missions/rules/mission_progress.h"
#include "world/conditions.h"

namespace world {

// Returns today's date for the field `day` of a record.
inline std::string Today(const Request& request) {
  // The offset is in seconds and not positive when the game day began before now: five hours into
  // the day it is -18,000, which takes the date back to the day's start.
  const auto now = request.Now();
  return request.Date(static_cast<int64_t>((app::Appdate(now) - now).TotalSeconds()));
}

// Works for any row with a condition category and a target value. The player's counter for that
// category gives the progress, and `term`, `startValue` and `parameter` shape how the goal reads
// it.
template <class Row>
bool IsReached(Request& request, const Row& mission, goals::MissionTermType term, uint32_t startValue = 0,
               std::optional<goals::ProgressParameter> parameter = {}) {
  const goals::MissionGoal goal{mission.condition_category_id(), mission.type_value(), term, startValue, parameter};
  return goal.IsReachedBy(goal.Progress(CounterOf(request, goal.categoryId), request.Now()));
}

// Takes the same arguments as IsReached but refuses the request. Call it before granting anything.
template <class Row>
void RequireReached(Request& request, const Row& mission, goals::MissionTermType term, uint32_t startValue = 0,
                    std::optional<goals::ProgressParameter> parameter = {}) {
  Require(IsReached(request, mission, term, startValue, parameter), "the mission's target isn't reached");
}

}  // namespace world
