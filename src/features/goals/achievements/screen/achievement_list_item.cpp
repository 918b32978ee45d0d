#include "features/goals/achievements/screen/achievement_list_item.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"

namespace goals {

void AchievementListItem::Created() {
  rewardsView->OpenDetailsOnTap();
  subscriptions << buttonToReceiveReward->ObserveClick().Subscribe([this](auto) {
    if (receive) receive();
  });
}

void AchievementListItem::SetAchievementSequence(const AchievementSequence& sequence,
                                                 std::function<void()> onReceiveReward) {
  receive = std::move(onReceiveReward);
  const AchievementDefinition& step = sequence.CurrentStep();
  const common::AssignmentCondition& condition = step.assignment->condition;
  icon->SetSprite(assets::ResourceContext::Instance().Icon(step.category.icon));
  nameText->SetText(step.assignment->name);
  progress->Show(condition, sequence.Progress());
  percentage->SetText(condition.GetProgressRatio(sequence.Progress()).ToPercentageString());
  exp->SetText(app::Term("Achievement/Exp", step.exp));
  rewardsView->SetBonuses(common::ToBonuses(step.rewards));
  buttonToReceiveReward->Object().SetActive(sequence.CanBeRewardedCurrentStep());
  markForRewarded->SetActive(sequence.RewardedCurrentStep());
}

}  // namespace goals
