// The player's account rank. Achievements give the experience for it, and the server promotes the player.

#pragma once

#include <array>

#include "engine/values/date_time.h"
#include "features/character/stats/rules/efficiency/efficiency_snapshot.h"
#include "features/common/rewards/rules/reward_definitions.h"

namespace goals {

// Experience within one rank.
struct AchievementRankProgress {
  // From 0 to 100. Any experience shows as at least 1, and only a finished rank as 100.
  uint32_t Percentage() const;

  uint64_t currentExp = 0;  // more than the requirement when the player is beyond the rank
  uint64_t requirementExp = 0;
};

struct AchievementRankDefinition {
  AchievementRankProgress Progress(uint64_t totalExp) const;
  // What it grants to all jobs.
  character::BattleEfficiencyModificationSnapshot Buff() const;

  uint32_t rankIndex = 0;
  std::string name;
  std::array<uint32_t, 7> passiveSkillIds{};
  common::RewardGroupDefinition dailyBonus;
  uint64_t requiredExpOfSelf = 0;   // which the rank spans
  uint64_t requiredExpOfTotal = 0;  // up to its end
};

// All ranks, the lowest first.
std::vector<AchievementRankDefinition> FindAchievementRanks();

struct AchievementPlayer {
  // As the stored data says now. Null for a rank that the master data lacks.
  static const AchievementRankDefinition* CurrentRank(const std::vector<AchievementRankDefinition>& ranks);
  static uint64_t Exp();
  // Once in a game day. Not before the server has sent when it was last gained.
  static bool CanGainDailyBonus(engine::DateTime now);
};

// `acquiredAt` is empty when it was never gained.
bool IsDailyBonusDue(const std::string& acquiredAt, engine::DateTime now);

}  // namespace goals
