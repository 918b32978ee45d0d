// When guilds can apply for practice battles: in weekly windows, but not while the server has stopped them.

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

// In minutes from the beginning of a day. A window may reach into the next one.
struct GvgTrainingScheduleTimeRange {
  uint32_t start = 0, end = 0;  // the end doesn't belong to it
};

class GvGTrainingSchedule {
 public:
  struct StopRange {
    engine::DateTime from, to;  // both belong to it
  };

  // With the rows that are in force now.
  explicit GvGTrainingSchedule(uint32_t gvgId);

  bool IsEnableApply(engine::DateTime now = app::AppDateTime::Now()) const;
  // By the day on which they begin; 0 is Sunday.
  const std::map<uint32_t, GvgTrainingScheduleTimeRange>& MergeScheduleList() const { return windows; }
  // Of the first row; empty without rows.
  GvgTrainingScheduleTimeRange FirstWindow() const;

  void UpdateSchedule(const proto::GvgPracticeInfo& info);
  std::optional<StopRange> FindStopRange(engine::DateTime now = app::AppDateTime::Now()) const;

 private:
  master::List<pmaster::GvgPracticeSchedule> rows;
  std::map<uint32_t, GvgTrainingScheduleTimeRange> windows;
  std::vector<StopRange> stops;
};

}  // namespace gvg
