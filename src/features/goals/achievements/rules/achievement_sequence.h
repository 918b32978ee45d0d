// A sequence of achievements as the player stands with it. Only its current step is shown and can be rewarded.

#pragma once

#include <functional>

#include "features/goals/achievements/rules/achievement_definitions.h"

namespace goals {

class AchievementSequence {
 public:
  explicit AchievementSequence(AchievementSteps steps) : steps(std::move(steps)), rewarded(this->steps.size()) {}

  const AchievementSteps& Steps() const { return steps; }
  // Takes the value of the counter, and asks for each step whether its reward has been taken.
  void Update(uint32_t newProgress, const std::function<bool(uint32_t achievementId)>& isRewarded);

  uint32_t Progress() const { return progress; }
  // The first whose reward hasn't been taken, or else the last.
  const AchievementDefinition& CurrentStep() const { return steps[CurrentIndex()]; }
  bool CanBeRewardedCurrentStep() const { return CanBeRewarded(CurrentIndex()); }
  // Only when all are.
  bool RewardedCurrentStep() const { return rewarded[CurrentIndex()]; }

  bool CanBeRewarded(size_t step) const;

 private:
  size_t CurrentIndex() const;

  AchievementSteps steps;
  std::vector<bool> rewarded;
  uint32_t progress = 0;
};

// What can be rewarded comes first, then what is in progress, then what is complete.
std::vector<const AchievementSequence*> SortAchievementSequences(std::vector<const AchievementSequence*> sequences);

}  // namespace goals
