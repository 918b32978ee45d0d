/*
 * Calculates the steps of the guild's login bonus and a guild's place among them. LoginRewardSteps
 * builds the list from the master data, ReachedStep picks the step for a number of logins, and
 * LoginsToNextStep takes both results to find the distance to the next one. The last two rely on
 * steps sorted by rising loginNum, which is the master rows' order and isn't enforced here.
 */
#include "features/guild/hall/rules/guild_login_rewards.h"

#include <algorithm>

#include "master/queries/guilds.h"
#include "master/queries/rewards.h"
#include "pmaster/guild.pb.h"
#include "pmaster/reward.pb.h"
#include "proto/enum_reward.pb.h"

namespace guild {
namespace {

// Adds to the step's totals, so it can be called for several groups in turn. Group 0 stands for no
// reward, and reward types other than these three are left out of the totals.
void AddGroup(GuildLoginRewardStep& step, uint32_t groupId) {
  if (groupId == 0) return;
  for (const auto* const reward : master::RewardMaster::FindAllByGroupId(groupId)) {
    if (reward->target_type() == proto::RewardItemCategory::GuildCoin) step.guildCoin += reward->quantity();
    if (reward->target_type() == proto::RewardItemCategory::Dodo) step.dodo += reward->quantity();
    if (reward->target_type() == proto::RewardItemCategory::Item) step.box += reward->quantity();
  }
}

}  // namespace

std::vector<GuildLoginRewardStep> LoginRewardSteps(uint32_t guildLevel) {
  const auto level = master::GuildLvMaster::FindByLv(guildLevel);
  std::vector<GuildLoginRewardStep> steps;
  uint32_t lastGroup = 0;
  for (const auto* const row : master::GuildLoginRewardMaster::FindAll()) {
    // Compares with the previous row only. Rows for 5, 10 and 15 logins with groups 7, 7 and 8
    // become two steps, at 5 and 15. As lastGroup starts at 0, leading rows without a group make
    // no step.
    if (row->reward_group_id() == lastGroup) continue;
    lastGroup = row->reward_group_id();
    auto& step = steps.emplace_back(GuildLoginRewardStep{.loginNum = row->login_num()});
    AddGroup(step, lastGroup);
    // The guild level's reward is added to each step. For an unknown level, the steps hold the
    // login rewards alone.
    if (level) AddGroup(step, level->reward_group_id());
  }
  return steps;
}

GuildLoginRewardStep ReachedStep(const std::vector<GuildLoginRewardStep>& steps, uint32_t loginNum) {
  GuildLoginRewardStep reached;
  // Later matches overwrite earlier ones, so the last step within reach wins.
  for (const auto& step : steps)
    if (step.loginNum <= loginNum) reached = step;
  return reached;
}

uint32_t LoginsToNextStep(const std::vector<GuildLoginRewardStep>& steps, const GuildLoginRewardStep& reached,
                          uint32_t loginNum) {
  if (steps.empty()) return 0;
  // With steps at 5, 15 and 30 and 17 logins, the reached step is 15, the next is 30, and 13
  // logins are missing.
  const auto next = std::ranges::find_if(steps, [&](const auto& step) { return step.loginNum > reached.loginNum; });
  const uint32_t goal = next == steps.end() ? steps.back().loginNum : next->loginNum;
  // The min stops the unsigned result from wrapping: 35 logins with a last step of 30 give 0.
  return goal - std::min(goal, loginNum);
}

}  // namespace guild
