#include "features/gvg/practice/rules/training_schedule.h"

#include <algorithm>

#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"

namespace gvg {
namespace {

using app::AppDateTime;
using engine::DateTime;

constexpr uint32_t kDays = 7, kHoursOfDay = 24, kMinutesOfHour = 60;

// A row that begins at midnight continues the window of the day before.
uint32_t WindowOf(const pmaster::GvgPracticeSchedule& row) {
  return row.start_time() == 0 ? (row.day() + kDays - 1) % kDays : row.day();
}
uint32_t MinuteInWindow(const pmaster::GvgPracticeSchedule& row, uint32_t hour, uint32_t minute = 0) {
  return (row.start_time() == 0 ? hour + kHoursOfDay : hour) * kMinutesOfHour + minute;
}

}  // namespace

GvGTrainingSchedule::GvGTrainingSchedule(uint32_t gvgId)
    : rows(master::GvgPracticeScheduleMaster::FindSchedule(gvgId)) {
  // The rows of a window may be in any order.
  auto ordered = rows;
  std::ranges::stable_sort(ordered, {}, [](const auto* row) { return MinuteInWindow(*row, row->start_time()); });
  for (const auto* row : ordered) {
    const uint32_t start = MinuteInWindow(*row, row->start_time()), end = MinuteInWindow(*row, row->end_time());
    const auto [window, isNew] = windows.try_emplace(WindowOf(*row), GvgTrainingScheduleTimeRange{start, end});
    if (!isNew && start >= window->second.end) window->second.end = end;
  }
  // Applications close early, so that the battle ends within the window.
  const auto deadline = master::MasterUtil::GetConstantValue<uint32_t>("gvg_practice_reception_deadline_minutes", 60);
  for (auto& [day, window] : windows) window.end -= std::min(deadline, window.end);
}

bool GvGTrainingSchedule::IsEnableApply(DateTime now) const {
  const auto hour = static_cast<uint32_t>(now.Hour());
  const auto row = std::ranges::find_if(rows, [&](const auto* each) {
    return each->day() == static_cast<uint32_t>(now.DayOfWeek()) && each->start_time() <= hour &&
           hour < each->end_time();
  });
  if (row == rows.end()) return false;
  const auto& window = windows.at(WindowOf(**row));
  const uint32_t minute = MinuteInWindow(**row, hour, static_cast<uint32_t>(now.Minute()));
  return window.start <= minute && minute < window.end;
}

GvgTrainingScheduleTimeRange GvGTrainingSchedule::FirstWindow() const {
  return rows.empty() ? GvgTrainingScheduleTimeRange() : windows.at(WindowOf(*rows.front()));
}

void GvGTrainingSchedule::UpdateSchedule(const proto::GvgPracticeInfo& info) {
  stops.clear();
  for (const auto& stop : info.stop_schedule())
    stops.push_back({AppDateTime::ParseDateTime(stop.from_date()), AppDateTime::ParseDateTime(stop.to_date())});
}

std::optional<GvGTrainingSchedule::StopRange> GvGTrainingSchedule::FindStopRange(DateTime now) const {
  const auto found =
      std::ranges::find_if(stops, [&](const StopRange& stop) { return stop.from <= now && now <= stop.to; });
  return found == stops.end() ? std::nullopt : std::optional(*found);
}

}  // namespace gvg
