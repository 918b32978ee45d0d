#include "features/goals/events/screen/event_lap_reward_list.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"

namespace goals {

void EventLapRewardListNodeView::Show(const EventLapReward& reward) {
  bonusIconView->SetBonus(reward.bonus);
  bonusIconView->OpenDetailsOnTap();
  lapCountText->SetText(reward.label);
  nameText->SetText(reward.bonus.Name());
  descriptionText->SetText(reward.bonus.Description());
  acceptedMarkObject->SetActive(reward.isEarned);
}

void EventLapRewardListDialogView::SetRewardList(std::vector<EventLapReward> rewards) {
  rows.emplace(*scrollView).SetList(std::move(rewards), [](auto& row, const EventLapReward& reward) {
    row.Show(reward);
  });
}

rx::Disposable OpenLapRewardList(std::vector<EventLapReward> rewards) {
  return ui::OpenClosable<EventLapRewardListDialogView>(
      [rewards = std::move(rewards)](EventLapRewardListDialogView& view) { view.SetRewardList(rewards); });
}

}  // namespace goals
