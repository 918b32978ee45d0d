// The player's achievement rank. Achievements give experience for it.

#pragma once

#include <array>

#include "engine/values/date_time.h"
#include "features/character/stats/rules/efficiency/efficiency_snapshot.h"
#include "features/common/rewards/rules/reward_definitions.h"

namespace goals {

// The player's experience within a rank.
struct AchievementRankProgress {
  // From 0 to 100. Returns at least 1 for any experience, and 100 only for a complete rank.
  uint32_t Percentage() const;

  uint64_t currentExp = 0;  // may exceed the requirement
  uint64_t requirementExp = 0;
};

struct AchievementRankDefinition {
  AchievementRankProgress Progress(uint64_t totalExp) const;
  // The bonus for all jobs.
  character::BattleEfficiencyModificationSnapshot Buff() const;

  uint32_t rankIndex = 0;
  std::string name;
  std::array<uint32_t, 7> passiveSkillIds{};
  common::RewardGroupDefinition dailyBonus;
  uint64_t requiredExpOfSelf = 0;   // for this rank alone
  uint64_t requiredExpOfTotal = 0;  // for this rank and all before it
};

// Sorted from the lowest rank.
std::vector<AchievementRankDefinition> FindAchievementRanks();

struct AchievementPlayer {
  // Uses the current stored data. Null if the master data lacks the player's rank.
  static const AchievementRankDefinition* CurrentRank(const std::vector<AchievementRankDefinition>& ranks);
  static uint64_t Exp();
  // True once per game day. False until the server has sent the date of the last bonus.
  static bool CanGainDailyBonus(engine::DateTime now);
};

// `acquiredAt` is empty before the first bonus.
bool IsDailyBonusDue(const std::string& acquiredAt, engine::DateTime now);

}  // namespace goals
