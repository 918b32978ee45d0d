#include "features/character/animas/screen/anima_area_rewards_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"

namespace character {

void AnimaAreaRewardView::Show(const AnimaAreaReward& reward, AnimaRewardState state) {
  step = reward.step;
  const auto bonuses = common::ToBonuses({reward.definition});
  icon->Active(!bonuses.empty());
  if (!bonuses.empty()) icon->SetBonus(bonuses.front());
  stepText->SetText(app::Term("Anima/Percentage", step->key));
  markOfReceived->SetActive(state.isReceived);
  buttonToReceive->Object().SetActive(state.CanReceive());
}

rx::Observable<const AnimaAreaRewardStep*> AnimaAreaRewardView::ObserveReceive() const {
  return buttonToReceive->ObserveClick().Select([this](auto) { return step; });
}

void AnimaAreaRewardsView::SetArea(const AnimaArea& area) {
  Object().SetActive(!area.rewards.empty());
  const AnimaProgress progress = area.Progress();
  percentage->SetText(progress.ToPercentageString());
  meter->SetValue(progress.ToFloat());
  clicks.Clear();
  rewards->ForEach(area.rewards, [&](AnimaAreaRewardView& view, const AnimaAreaReward& reward) {
    view.Show(reward, area.RewardState(*reward.step));
    clicks << view.ObserveReceive().Subscribe([this](const auto* step) { onReceiveReward.OnNext(step); });
  });
}

}  // namespace character
