// What the master data says about achievements: the steps of each sequence, which share one counter, and the categories
// that the screen has as tabs. The definitions live as long as their master data.

#pragma once

#include "engine/values/date_time.h"
#include "features/common/rewards/rules/assignment.h"
#include "features/common/rewards/rules/reward_definitions.h"

namespace goals {

struct AchievementCategoryDefinition {
  uint32_t id = 0;
  std::string name;
  std::string icon;  // in the common resources
};

// One step.
struct AchievementDefinition {
  AchievementCategoryDefinition category;
  const common::AssignmentDefinition* assignment;  // name, condition and border; never null
  uint32_t exp = 0;                                // towards the player's rank
  uint32_t order = 0;
  common::RewardGroupDefinition rewards;  // three at most
};

// In the order of their ids, never empty.
using AchievementSteps = std::vector<AchievementDefinition>;

// The sequences, without the steps that open later. Rows that name a category or condition that isn't there are left
// out.
std::vector<AchievementSteps> FindAchievementSequences(engine::DateTime now);

}  // namespace goals
