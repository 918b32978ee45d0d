// The season pass. A visit collects the missions that were reached, and grants the rewards that are due.

#include "world/handlers/economy/season_pass.h"

#include "features/economy/passes/rules/season_pass.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "pmaster/mission.pb.h"
#include "proto/shop.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/refusal.h"
#include "world/routes.h"
#include "world/season_missions.h"

namespace world {
namespace {

const pmaster::SeasonPass& RunningSeason(Request& request) {
  const auto& season = Existing(master::FirstWith<&pmaster::SeasonPass::id>(request.Number("season_pass_id")));
  Require(master::IsInPeriod(season, request.Now()), "the season has ended");
  return season;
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
  CollectSeasonMissions(request, pass);
  return GrantDueRewards(request, pass);
}

proto::SeasonPassTop BuySeasonLevels(Request& request) {
  auto& pass = SeasonRecord(request, RunningSeason(request).id());
  const economy::SeasonSteps steps(pass.season_pass_id());
  const uint32_t level = steps.LevelAt(pass.exp()), count = request.Number("count");
  Require(count > 0 && count <= steps.MaxLevel() - level, "the season has no such level");
  Pay(request, app::Currency::BlueOrb, steps.OfferLevels(level, count, false).price);
  // Keeps the experience collected towards the next level, as far as it doesn't reach a level that wasn't paid for.
  pass.set_exp(pass.exp() + steps.ExpOf(level + count) - steps.ExpOf(level));
  if (steps.LevelAt(pass.exp()) > level + count) pass.set_exp(steps.ExpOf(level + count + 1) - 1);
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

void EndSeason(Request& request, uint32_t seasonId) {
  auto& passes = *request.Data().mutable_season_pass()->mutable_list();
  if (!passes.contains(seasonId)) return;
  CollectSeasonMissions(request, passes[seasonId]);
  for (const uint32_t groupId : TakeDueRewards(passes[seasonId]))
    for (const auto& reward : DrawRewards(request, groupId)) SendPresent(request, reward, "From the last season");
  passes.erase(seasonId);
}

}  // namespace world
