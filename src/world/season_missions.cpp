#include "world/season_missions.h"

#include "master/look_up.h"
#include "master/queries/missions.h"
#include "pmaster/mission.pb.h"
#include "world/mission_checks.h"

namespace world {

using goals::MissionTermType;

puser::SeasonPass& SeasonRecord(Request& request, uint32_t seasonId) {
  auto& record = (*request.Data().mutable_season_pass()->mutable_list())[seasonId];
  record.set_season_pass_id(seasonId);
  return record;
}

namespace {

void PayDailyMissions(Request& request, puser::SeasonPass& pass) {
  auto& records = *request.Data().mutable_season_pass_daily_mission()->mutable_list();
  for (const auto* row :
       master::AllWith<&pmaster::SeasonPassDailyMission::season_pass_id>(uint32_t{pass.season_pass_id()})) {
    auto& record = records[row->id()];
    if (!app::IsSameAppday(record.day(), request.Now())) record.set_complete(0);
    record.set_season_pass_daily_mission_id(row->id());
    record.set_day(Today(request));
    if (record.complete() != 0 || !IsReached(request, *row, MissionTermType::Day, 0)) continue;
    record.set_complete(1);
    pass.set_exp(pass.exp() + row->exp());
  }
}

void PayWeeklyMissions(Request& request, puser::SeasonPass& pass) {
  auto& records = *request.Data().mutable_season_pass_weekly_mission()->mutable_list();
  for (const auto* row :
       master::AllWith<&pmaster::SeasonPassWeeklyMission::season_pass_id>(uint32_t{pass.season_pass_id()})) {
    auto& record = records[row->id()];
    if (!app::IsSameWeekday(record.day(), request.Now())) {
      record.set_season_pass_weekly_mission_id(row->id());
      record.set_complete(0);
      record.set_start_progress(CounterOf(request, row->condition_category_id()).progress());
      record.set_day(Today(request));
    }
    if (record.complete() != 0 || !IsReached(request, *row, MissionTermType::Default, record.start_progress()))
      continue;
    record.set_complete(1);
    pass.set_exp(pass.exp() + row->exp());
  }
}

}  // namespace

void UpdateSeasonMissions(Request& request) {
  // A battle in the background may be made up for after its season. Until that has ended for the player, they have its
  // pass, while the row has the next one's dates.
  const auto isRunning = [&](const pmaster::SeasonPass& row) {
    const bool isLast = request.Data().season_pass().list().contains(row.id()) &&
                        request.Now() < app::AppDateTime::ParseDateTime(row.open_date());
    return isLast || master::IsInPeriod(row, request.Now());
  };
  const auto season = master::First(master::MasterRepository::Get<pmaster::SeasonPass>(), isRunning);
  if (!season) return;
  auto& pass = SeasonRecord(request, season->id());
  PayDailyMissions(request, pass);
  PayWeeklyMissions(request, pass);
}

}  // namespace world
