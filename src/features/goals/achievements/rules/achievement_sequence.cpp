#include "features/goals/achievements/rules/achievement_sequence.h"

#include <algorithm>
#include <tuple>

namespace goals {

void AchievementSequence::Update(uint32_t newProgress, const std::function<bool(uint32_t achievementId)>& isRewarded) {
  progress = newProgress;
  for (size_t i = 0; i < steps.size(); ++i) rewarded[i] = isRewarded(steps[i].assignment->id);
}

size_t AchievementSequence::CurrentIndex() const {
  const auto next = std::ranges::find(rewarded, false);
  return static_cast<size_t>(next - rewarded.begin()) - (next == rewarded.end() ? 1 : 0);
}

bool AchievementSequence::CanBeRewarded(size_t step) const {
  const auto state = steps[step].assignment->condition.GetWorkingState(progress);
  return !rewarded[step] && state == common::AssignmentWorkingState::Achieved;
}

std::vector<const AchievementSequence*> SortAchievementSequences(std::vector<const AchievementSequence*> sequences) {
  std::ranges::stable_sort(sequences, {}, [](const AchievementSequence* sequence) {
    const AchievementDefinition& step = sequence->CurrentStep();
    const int group = sequence->RewardedCurrentStep() ? 2 : sequence->CanBeRewardedCurrentStep() ? 0 : 1;
    return std::tuple(group, step.order, step.assignment->id);
  });
  return sequences;
}

}  // namespace goals
