/*
 * Fills a reward row and works out its progress text and gauge. Show sets the same elements at
 * each call and replaces the click handler, so a row can be used again for other content.
 */
#include "features/home/housing/book/roriz_reward_row_view.h"

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"

namespace home {

void RorizRewardRowView::Show(const Content& content, std::function<void()> receive) {
  textCondition->SetText(content.condition);
  textProgress->SetText(ProgressText(content.progress, content.target));
  textStats->SetText(content.stats);
  textStats->Object().SetActive(!content.stats.empty());
  gauge->SetFillAmount(GaugeRate(content.progress, content.target));
  rewards->OpenDetailsOnTap();
  rewards->SetBonuses(content.bonuses);
  // The state has one value, so at most one of the button, the note and the stamp is visible.
  buttonReceive->Object().SetActive(content.state == RewardReceiveState::CanReceive);
  notAchieved->SetActive(content.state == RewardReceiveState::NotReceive);
  receiveStamp->SetActive(content.state == RewardReceiveState::Received);
  taps = buttonReceive->ObserveClick().Subscribe([receive = std::move(receive)](auto) { receive(); });
}

float GaugeRate(double progress, uint32_t target) {
  // The progress is a double, so the division keeps its fraction: 30 of 40 gives 0.75, and 50 of
  // 40 is cut from 1.25 to 1.
  return target == 0 ? 1 : static_cast<float>(std::clamp(progress / target, 0.0, 1.0));
}

std::string ProgressText(uint32_t progress, uint32_t target) {
  return engine::Format("{0:#,0} / {1:#,0}", progress, target);
}

}  // namespace home
