// Achievements in the master data. A sequence has several steps with one counter; categories are the tabs of the
// screen.
// The definitions are valid as long as their master data.

#pragma once

#include "engine/values/date_time.h"
#include "features/common/rewards/rules/assignment.h"
#include "features/common/rewards/rules/reward_definitions.h"

namespace goals {

struct AchievementCategoryDefinition {
  uint32_t id = 0;
  std::string name;
  std::string icon;  // a name in the common resources
};

// A step of a sequence.
struct AchievementDefinition {
  AchievementCategoryDefinition category;
  const common::AssignmentDefinition* assignment;  // name, condition and target; never null
  uint32_t exp = 0;                                // experience for the player's achievement rank
  uint32_t order = 0;
  common::RewardGroupDefinition rewards;  // at most three
};

// Sorted by id; never empty.
using AchievementSteps = std::vector<AchievementDefinition>;

// Leaves out steps that aren't open yet, and steps with an unknown category or condition.
std::vector<AchievementSteps> FindAchievementSequences(engine::DateTime now);

}  // namespace goals
