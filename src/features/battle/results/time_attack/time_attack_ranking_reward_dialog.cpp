#include "features/battle/results/time_attack/time_attack_ranking_reward_dialog.h"

#include "features/battle/results/rules/time_attack_util.h"

namespace battle {

void TimeAttackRankingRewardNodeView::Set(const TimeAttackRankingReward& reward) {
  rank->SetText(TimeAttackUtil::ToRankString(reward.range.top, reward.range.bottom));
  bonusListView->SetBonuses(reward.bonuses);
  bonusListView->OpenDetailsOnTap();
}

rx::Disposable TimeAttackRankingRewardDialog::Open(const std::vector<TimeAttackRankingReward>& rewards) {
  return ui::OpenClosable<TimeAttackRankingRewardDialog>([rewards](auto& view) { view.Setup(rewards); });
}

void TimeAttackRankingRewardDialog::Setup(const std::vector<TimeAttackRankingReward>& rewards) {
  scrollView->UseCells<TimeAttackRankingRewardNodeView>();
  scrollView->ResetList(static_cast<int>(rewards.size()), [rewards](engine::SceneObject& cell, int index) {
    cell.Get<TimeAttackRankingRewardNodeView>()->Set(rewards[size_t(index)]);
  });
}

}  // namespace battle
