#include "world/handlers/goals/achievements.h"

#include "features/common/rewards/rules/assignment_definitions.h"
#include "features/goals/achievements/rules/achievement_rank.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "pmaster/achievement.pb.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/handlers/economy/presents.h"
#include "world/routes.h"

namespace world {
namespace {

uint32_t AchievementRankAt(uint32_t exp) {
  uint32_t rank = 0;
  uint64_t end = 0;
  for (const auto* row : master::MasterRepository::Get<pmaster::AchievementRank>()) {
    rank = row->id();
    end += row->achievement_point();
    if (exp < end) break;
  }
  return rank;
}

void ReceiveAchievementReward(Request& request) {
  const auto& row = Existing(master::Find<pmaster::Achievement>(request.Number("achievement_id")));
  const auto& assignment = Existing(common::AssignmentDefinitionRepositoryForAchievements::Instance().Find(row.id()));
  const uint32_t progress = CounterOf(request, row.condition_category_id()).progress();
  Require(assignment.openingPeriod.Contains(request.Now()) &&
              assignment.condition.GetWorkingState(progress) == common::AssignmentWorkingState::Achieved,
          "the achievement isn't reached");
  auto& taken = *request.Data().mutable_achievement()->mutable_list();
  Require(!taken.contains(row.id()), "the reward was taken before");

  taken[row.id()].set_id(row.id());
  puser::Player& player = request.Player();
  player.set_achievement_point(player.achievement_point() + row.achievement_point());
  UpdateAchievementRank(request);
  if (row.reward_group_id() != 0) GrantOrSendGroup(request, row.reward_group_id());
}

void GainAchievementDailyBonus(Request& request) {
  auto& last = *request.Data().mutable_achievement_reward();
  Require(goals::IsDailyBonusDue(last.acquired_at(), request.Now()), "today's bonus was gained before");
  last.set_acquired_at(request.Date());
  const auto& rank = Existing(master::Find<pmaster::AchievementRank>(request.Player().achievement_rank()));
  if (rank.reward_group_id() != 0) GrantOrSendGroup(request, rank.reward_group_id());
}

const Routes achievementRoutes = {
    {"/achievement/reward", ReceiveAchievementReward},
    {"/achievement/daily", GainAchievementDailyBonus},
};

}  // namespace

void UpdateAchievementRank(Request& request) {
  request.Player().set_achievement_rank(AchievementRankAt(request.Player().achievement_point()));
}

}  // namespace world
