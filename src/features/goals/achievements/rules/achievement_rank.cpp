#include "features/goals/achievements/rules/achievement_rank.h"

#include <algorithm>
#include <cmath>

#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "features/character/stats/rules/efficiency/battle_efficiency.h"
#include "master/master_repository.h"
#include "pmaster/achievement.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

AchievementRankDefinition Define(const pmaster::AchievementRank& row) {
  const auto dailyBonus =
      row.reward_group_id() == 0 ? nullptr : common::RewardRepositoryByMaster::FindGroupById(row.reward_group_id());
  return {.rankIndex = row.id(),
          .name = app::Term("Achievement/Label_RankIndexFormat", row.id()),
          .passiveSkillIds = {row.passive_skill_id_1(), row.passive_skill_id_2(), row.passive_skill_id_3(),
                              row.passive_skill_id_4(), row.passive_skill_id_5(), row.passive_skill_id_6(),
                              row.passive_skill_id_7()},
          .dailyBonus = dailyBonus ? *dailyBonus : common::RewardGroupDefinition(),
          .requiredExpOfSelf = row.achievement_point()};
}

}  // namespace

uint32_t AchievementRankProgress::Percentage() const {
  if (currentExp == 0) return 0;
  if (currentExp >= requirementExp) return 100;
  const double percent = std::ceil(static_cast<double>(currentExp) * 100 / static_cast<double>(requirementExp));
  return std::min(static_cast<uint32_t>(percent), 99u);
}

AchievementRankProgress AchievementRankDefinition::Progress(uint64_t totalExp) const {
  const uint64_t base = requiredExpOfTotal - requiredExpOfSelf;
  return {std::max(totalExp, base) - base, requiredExpOfSelf};
}

character::BattleEfficiencyModificationSnapshot AchievementRankDefinition::Buff() const {
  return character::SnapshotOfPassiveSkills(passiveSkillIds);
}

std::vector<AchievementRankDefinition> FindAchievementRanks() {
  std::vector<AchievementRankDefinition> ranks;
  for (const auto* row : master::MasterRepository::Data().GetOrEmpty<pmaster::AchievementRank>())
    ranks.push_back(Define(*row));
  std::ranges::sort(ranks, {}, &AchievementRankDefinition::rankIndex);
  uint64_t total = 0;
  for (auto& rank : ranks) rank.requiredExpOfTotal = total += rank.requiredExpOfSelf;
  return ranks;
}

const AchievementRankDefinition* AchievementPlayer::CurrentRank(const std::vector<AchievementRankDefinition>& ranks) {
  const uint32_t index = app::StoredContext::Instance().Get<puser::Player>()->achievement_rank();
  const auto rank = std::ranges::find(ranks, index, &AchievementRankDefinition::rankIndex);
  return rank == ranks.end() ? nullptr : &*rank;
}

uint64_t AchievementPlayer::Exp() { return app::StoredContext::Instance().Get<puser::Player>()->achievement_point(); }

bool AchievementPlayer::CanGainDailyBonus(engine::DateTime now) {
  const auto last = app::StoredContext::Instance().Get<puser::AchievementReward>();
  return last && IsDailyBonusDue(last->acquired_at(), now);
}

bool IsDailyBonusDue(const std::string& acquiredAt, engine::DateTime now) {
  return !app::IsSameAppdate(acquiredAt, now);
}

}  // namespace goals
