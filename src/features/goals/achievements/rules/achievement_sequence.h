// A sequence of achievements with the player's progress. Only its current step is shown, and can be rewarded.

#pragma once

#include <functional>

#include "features/goals/achievements/rules/achievement_definitions.h"

namespace goals {

class AchievementSequence {
 public:
  explicit AchievementSequence(AchievementSteps steps) : steps(std::move(steps)), rewarded(this->steps.size()) {}

  const AchievementSteps& Steps() const { return steps; }
  // `newProgress` is the counter's value.
  void Update(uint32_t newProgress, const std::function<bool(uint32_t achievementId)>& isRewarded);

  uint32_t Progress() const { return progress; }
  // Returns the first step whose reward wasn't received, or the last step.
  const AchievementDefinition& CurrentStep() const { return steps[CurrentIndex()]; }
  bool CanBeRewardedCurrentStep() const { return CanBeRewarded(CurrentIndex()); }
  // True only if all rewards were received.
  bool RewardedCurrentStep() const { return rewarded[CurrentIndex()]; }

  bool CanBeRewarded(size_t step) const;

 private:
  size_t CurrentIndex() const;

  AchievementSteps steps;
  std::vector<bool> rewarded;
  uint32_t progress = 0;
};

// Sorted by state: receivable, in progress, complete.
std::vector<const AchievementSequence*> SortAchievementSequences(std::vector<const AchievementSequence*> sequences);

}  // namespace goals
