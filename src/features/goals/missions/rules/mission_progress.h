// The server counts each condition in total, by day and by week. This turns a counter into the progress of a mission.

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
  Reverse,  // a best time, which must not exceed the target
};

// When the progress of an event mission doesn't count.
struct ProgressParameter {
  static ProgressParameter Of(const pmaster::EventMission& mission, const pmaster::EventMissionGroup& group);

  bool isDailyReset = false;
  bool isInherit = false;  // progress from before `inheritStartDate` counts
  engine::DateTime inheritStartDate = {};
};

struct MissionGoal {
  MissionProgressDirection Direction() const;
  // At most the target, except for a best time.
  uint32_t Progress(const pmisc::ConditionProgress& counter, engine::DateTime now) const;
  bool IsReachedBy(uint32_t progress) const;

  uint32_t categoryId = 0;  // a pmaster::ConditionCategory
  uint32_t typeValue = 0;   // the target
  MissionTermType term = MissionTermType::Default;
  uint32_t startValue = 0;  // the counter when the mission began
  std::optional<ProgressParameter> parameter = {};
};

// The counter's value for a term; 0 when it was last updated in an earlier day or week.
uint32_t CounterValue(const pmisc::ConditionProgress& counter, MissionTermType term, engine::DateTime now);

struct MissionUserService {
  static uint64_t KeyOf(uint32_t typeId, uint32_t groupId) { return uint64_t{typeId} << 32 | groupId; }
  // Null when nothing was counted yet.
  static app::RecordPtr<pmisc::ConditionProgress> GetConditionProgress(uint32_t typeId, uint32_t groupId);
  static app::RecordPtr<pmisc::ConditionProgress> GetCategoryProgress(uint32_t categoryId);
};

}  // namespace goals
