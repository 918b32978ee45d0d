// Calculates a mission's progress from the server's counters, which count in total, per day and per week.

#pragma once

#include <optional>

#include "app/stored_data/stored_table.h"
#include "engine/values/date_time.h"

namespace pmaster {
class EventMission;
class EventMissionGroup;
}  // namespace pmaster
namespace pmisc {
class ConditionProgress;
}

namespace goals {

enum class MissionTermType { Default, Day, Weekly };

enum class MissionProgressDirection {
  Default,
  Reverse,  // for best times, which must not exceed the target
};

// Event missions ignore some of the counted progress.
struct ProgressParameter {
  static ProgressParameter Of(const pmaster::EventMission& mission, const pmaster::EventMissionGroup& group);

  bool isDailyReset = false;
  bool isInherit = false;  // if true, progress since `inheritStartDate` counts, even if the mission began later
  engine::DateTime inheritStartDate = {};
};

struct MissionGoal {
  MissionProgressDirection Direction() const;
  // Limited to the target, except for best times.
  uint32_t Progress(const pmisc::ConditionProgress& counter, engine::DateTime now) const;
  bool IsReachedBy(uint32_t progress) const;

  uint32_t categoryId = 0;  // the id of a pmaster::ConditionCategory
  uint32_t typeValue = 0;   // the target
  MissionTermType term = MissionTermType::Default;
  uint32_t startValue = 0;  // the counter's value when the mission began
  std::optional<ProgressParameter> parameter = {};
};

// Returns the counter's value for this term; 0 if it was last updated on an earlier day or in an earlier week.
uint32_t CounterValue(const pmisc::ConditionProgress& counter, MissionTermType term, engine::DateTime now);

struct MissionUserService {
  static uint64_t KeyOf(uint32_t typeId, uint32_t groupId) { return uint64_t{typeId} << 32 | groupId; }
  // Null if nothing was counted yet.
  static app::RecordPtr<pmisc::ConditionProgress> GetConditionProgress(uint32_t typeId, uint32_t groupId);
  static app::RecordPtr<pmisc::ConditionProgress> GetCategoryProgress(uint32_t categoryId);
};

}  // namespace goals
