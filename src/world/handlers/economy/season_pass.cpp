// The season pass. A visit collects the missions that were reached, and grants the rewards that are due.

#include "world/handlers/economy/season_pass.h"

#include "features/economy/passes/rules/season_pass.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "pmaster/mission.pb.h"
#include "proto/shop.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/goals/mission_checks.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using goals::MissionTermType;

puser::SeasonPass& SeasonRecord(Request& request, uint32_t seasonId) {
  auto& record = (*request.Data().mutable_season_pass()->mutable_list())[seasonId];
  record.set_season_pass_id(seasonId);
  return record;
}

const pmaster::SeasonPass& RunningSeason(Request& request) {
  const auto& season = Existing(master::FirstWith<&pmaster::SeasonPass::id>(request.Number("season_pass_id")));
  Require(master::IsInPeriod(season, request.Now()), "the season has ended");
  return season;
}

bool WasReached(Request& request, const pmaster::SeasonPassDailyMission& row,
                const puser::SeasonPassDailyMission& record) {
  const goals::MissionGoal goal{row.condition_category_id(), row.type_value(), MissionTermType::Day};
  return goal.IsReachedBy(goal.Progress(CounterOf(request, goal.categoryId), app::Appday(record.day())));
}

bool WasReached(Request& request, const pmaster::SeasonPassWeeklyMission& row,
                const puser::SeasonPassWeeklyMission& record) {
  return IsReached(request, row, MissionTermType::Default, record.start_progress());
}

// In the day or week of its record.
void Collect(Request& request, puser::SeasonPass& pass, const auto& row, auto& record) {
  if (record.complete() != 0 || record.day().empty() || !WasReached(request, row, record)) return;
  record.set_complete(1);
  pass.set_exp(pass.exp() + row.exp());
}

void CollectMissions(Request& request, puser::SeasonPass& pass) {
  const uint32_t id = pass.season_pass_id();
  for (const auto* row : master::AllWith<&pmaster::SeasonPassDailyMission::season_pass_id>(id))
    Collect(request, pass, *row, (*request.Data().mutable_season_pass_daily_mission()->mutable_list())[row->id()]);
  for (const auto* row : master::AllWith<&pmaster::SeasonPassWeeklyMission::season_pass_id>(id))
    Collect(request, pass, *row, (*request.Data().mutable_season_pass_weekly_mission()->mutable_list())[row->id()]);
}

// What was reached on an earlier day without a visit is collected first. The same for a week.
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

// The reward groups of the levels that were reached since the last time.
std::vector<uint32_t> TakeDueRewards(puser::SeasonPass& pass) {
  std::vector<uint32_t> groups;
  const economy::SeasonSteps steps(pass.season_pass_id());
  const uint32_t level = steps.LevelAt(pass.exp());
  const bool hasPremium = pass.is_purchsed_premium() != 0;
  for (const auto& step : steps.All()) {
    if (step.Level() > level) break;
    if (step.Level() > pass.received_normal_level()) groups.push_back(step.row->normal_reward_group_id());
    if (hasPremium && step.Level() > pass.received_premium_level())
      groups.push_back(step.row->premium_reward_group_id());
  }
  pass.set_received_normal_level(level);
  if (hasPremium) pass.set_received_premium_level(level);
  std::erase(groups, 0);
  return groups;
}

proto::SeasonPassTop GrantDueRewards(Request& request, puser::SeasonPass& pass) {
  proto::SeasonPassTop reply;
  for (const uint32_t groupId : TakeDueRewards(pass)) GrantGroup(request, groupId, reply.mutable_receive_reward_list());
  return reply;
}

proto::SeasonPassTop VisitSeasonPass(Request& request) {
  const auto& season = Existing(master::FirstWith<&pmaster::SeasonPass::id>(request.Number("season_pass_id")));
  UpdateSeasonMissions(request);
  auto& pass = SeasonRecord(request, season.id());
  CollectMissions(request, pass);
  return GrantDueRewards(request, pass);
}

proto::SeasonPassTop BuySeasonLevels(Request& request) {
  auto& pass = SeasonRecord(request, RunningSeason(request).id());
  const economy::SeasonSteps steps(pass.season_pass_id());
  const uint32_t level = steps.LevelAt(pass.exp()), count = request.Number("count");
  Require(count > 0 && count <= steps.MaxLevel() - level, "the season has no such level");
  Pay(request, app::Currency::BlueOrb, steps.OfferLevels(level, count, false).price);
  pass.set_exp(pass.exp() + steps.ExpOf(level + count) - steps.ExpOf(level));  // keeps what was collected beyond it
  return GrantDueRewards(request, pass);
}

proto::SeasonPassTop BuyPremiumSeasonPass(Request& request) {
  const auto& season = RunningSeason(request);
  auto& pass = SeasonRecord(request, season.id());
  Require(pass.is_purchsed_premium() == 0, "the player has the premium pass");
  Pay(request, app::Currency::BlueOrb, season.premium_price());
  pass.set_is_purchsed_premium(1);
  return GrantDueRewards(request, pass);
}

const Routes seasonPassRoutes = {{"/season_pass/top", VisitSeasonPass},
                                 {"/season_pass/buy/level", BuySeasonLevels},
                                 {"/season_pass/buy/premium", BuyPremiumSeasonPass}};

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
  BeginDailyMissions(request, pass);
  BeginWeeklyMissions(request, pass);
}

void EndSeason(Request& request, uint32_t seasonId) {
  auto& passes = *request.Data().mutable_season_pass()->mutable_list();
  if (!passes.contains(seasonId)) return;
  CollectMissions(request, passes[seasonId]);
  for (const uint32_t groupId : TakeDueRewards(passes[seasonId]))
    for (const auto& reward : DrawRewards(request, groupId)) SendPresent(request, reward, "From the last season");
  passes.erase(seasonId);
}

}  // namespace world
