// The time windows in which guilds can apply for practice battles. The server can stop applications in between.

#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "app/clock/app_date_time.h"
#include "master/master_data.h"

namespace pmaster {
class GvgPracticeSchedule;
}
namespace proto {
class GvgPracticeInfo;
}

namespace gvg {

// A time window in minutes since midnight. It may end on the next day.
struct GvgTrainingScheduleTimeRange {
  uint32_t start = 0, end = 0;  // `end` is excluded
};

class GvGTrainingSchedule {
 public:
  struct StopRange {
    engine::DateTime from, to;  // both included
  };

  // Uses the master rows that are valid now.
  explicit GvGTrainingSchedule(uint32_t gvgId);

  bool IsEnableApply(engine::DateTime now = app::AppDateTime::Now()) const;
  // The time windows by the day on which they begin; 0 is Sunday.
  const std::map<uint32_t, GvgTrainingScheduleTimeRange>& MergeScheduleList() const { return windows; }
  // The time window of the first row; empty without rows.
  GvgTrainingScheduleTimeRange FirstWindow() const;

  void UpdateSchedule(const proto::GvgPracticeInfo& info);
  std::optional<StopRange> FindStopRange(engine::DateTime now = app::AppDateTime::Now()) const;

 private:
  master::List<pmaster::GvgPracticeSchedule> rows;
  std::map<uint32_t, GvgTrainingScheduleTimeRange> windows;
  std::vector<StopRange> stops;
};

}  // namespace gvg
