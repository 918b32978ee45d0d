#include "world/season_missions.h"

#include "app/clock/app_date_time.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "pmaster/mission.pb.h"
#include "world/mission_checks.h"

namespace world {
namespace {

using goals::MissionTermType;

bool WasReached(Request& request, const pmaster::SeasonPassDailyMission& row,
                const puser::SeasonPassDailyMission& record) {
  const goals::MissionGoal goal{row.condition_category_id(), row.type_value(), MissionTermType::Day};
  return goal.IsReachedBy(goal.Progress(CounterOf(request, goal.categoryId), app::Appday(record.day())));
}

bool WasReached(Request& request, const pmaster::SeasonPassWeeklyMission& row,
                const puser::SeasonPassWeeklyMission& record) {
  return IsReached(request, row, MissionTermType::Default, record.start_progress());
}

// Counts in the day or week of the mission's record.
void Collect(Request& request, puser::SeasonPass& pass, const auto& row, auto& record) {
  if (record.complete() != 0 || record.day().empty() || !WasReached(request, row, record)) return;
  record.set_complete(1);
  pass.set_exp(pass.exp() + row.exp());
}

void BeginDailyMissions(Request& request, puser::SeasonPass& pass) {
  auto& records = *request.Data().mutable_season_pass_daily_mission()->mutable_list();
  for (const auto* row :
       master::AllWith<&pmaster::SeasonPassDailyMission::season_pass_id>(uint32_t{pass.season_pass_id()})) {
    auto& record = records[row->id()];
    if (app::IsSameAppday(record.day(), request.Now())) continue;
    Collect(request, pass, *row, record);
    record.set_season_pass_daily_mission_id(row->id());
    record.set_complete(0);
    record.set_day(Today(request));
  }
}

void BeginWeeklyMissions(Request& request, puser::SeasonPass& pass) {
  auto& records = *request.Data().mutable_season_pass_weekly_mission()->mutable_list();
  for (const auto* row :
       master::AllWith<&pmaster::SeasonPassWeeklyMission::season_pass_id>(uint32_t{pass.season_pass_id()})) {
    auto& record = records[row->id()];
    if (app::IsSameWeekday(record.day(), request.Now())) continue;
    Collect(request, pass, *row, record);
    record.set_season_pass_weekly_mission_id(row->id());
    record.set_complete(0);
    record.set_start_progress(CounterOf(request, row->condition_category_id()).progress());
    record.set_day(Today(request));
  }
}

}  // namespace

puser::SeasonPass& SeasonRecord(Request& request, uint32_t seasonId) {
  auto& record = (*request.Data().mutable_season_pass()->mutable_list())[seasonId];
  record.set_season_pass_id(seasonId);
  return record;
}

void UpdateSeasonMissions(Request& request) {
  // Background battles may be settled after their season has ended. The player still has its pass then, while the row
  // has the next season's dates.
  const auto isRunning = [&](const pmaster::SeasonPass& row) {
    const bool isLast = request.Data().season_pass().list().contains(row.id()) &&
                        request.Now() < app::AppDateTime::ParseDateTime(row.open_date());
    return isLast || master::IsInPeriod(row, request.Now());
  };
  const auto season = master::First(master::MasterRepository::Get<pmaster::SeasonPass>(), isRunning);
  if (!season) return;
  auto& pass = SeasonRecord(request, season->id());
  BeginDailyMissions(request, pass);
  BeginWeeklyMissions(request, pass);
}

void CollectSeasonMissions(Request& request, puser::SeasonPass& pass) {
  const uint32_t id = pass.season_pass_id();
  for (const auto* row : master::AllWith<&pmaster::SeasonPassDailyMission::season_pass_id>(id))
    Collect(request, pass, *row, (*request.Data().mutable_season_pass_daily_mission()->mutable_list())[row->id()]);
  for (const auto* row : master::AllWith<&pmaster::SeasonPassWeeklyMission::season_pass_id>(id))
    Collect(request, pass, *row, (*request.Data().mutable_season_pass_weekly_mission()->mutable_list())[row->id()]);
}

}  // namespace world
