/*
 * Shows the progress towards point rewards, either as a bar with a section for each reward or as a
 * guide with the single reward of a group. Each SetModel copies its data into the view, and
 * FractionBetween turns the counts into the fill of a gauge. Taps are answered from those copies,
 * so SetModel has to run again after a change.
 */
#include "features/goals/missions/screen/mission_bottom_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "features/common/rewards/popups/bonus_detail_popup.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "pmaster/mission.pb.h"

namespace goals {
namespace {

// The first test also catches an empty range, so the division never meets a zero. Between 20 and
// 40, a value of 25 gives 0.25.
float FractionBetween(uint32_t from, uint32_t to, uint32_t value) {
  if (value >= to) return 1;
  return value <= from ? 0 : float(value - from) / float(to - from);
}

}  // namespace

void MissionRewardIconView::Created() {
  subscriptions << icons->OnTapItem().Subscribe([this](const auto& tap) {
    // A tap claims a reward that is ready; otherwise it opens the details of the tapped bonus.
    if (canReceive) return onReceive.OnNext({});
    popup = common::BonusDetailPopup::Create(*tap.icon, tap.bonus);
  });
}

void MissionRewardIconView::Show(const MissionRewardData& reward, float fill) {
  gauge->SetFillAmount(fill);
  icons->SetReceiveBonus(reward.GetMissionRewards());
  textRewardCount->SetText(std::to_string(reward.count));
  canReceive = reward.IsCompleted();
  getFxObj->SetActive(canReceive);
  receiveObj->SetActive(reward.status == MissionStatus::Received);
  boostIcon->SetActive(reward.IsBoost());
}

void MissionBottomView::Created() {
  subscriptions << receivePoints->ObserveClick().Subscribe([this](auto) { onReceive.OnNext(shown.list); });
}

void MissionBottomView::SetModel(const MissionRewardList& rewards, bool canReceiveAll) {
  shown = rewards;
  valueText->SetText(app::Term("Mission/ValueOf", rewards.currentCount, rewards.GetMaxCount()));
  receiveAll->SetInteractable(canReceiveAll);
  // If rewards are ready but no mission is, receivePoints takes the place of receiveAll. In all
  // other cases receiveAll stays visible, though it may be disabled.
  const bool hasOnlyPoints = !canReceiveAll && std::ranges::any_of(rewards.list, &MissionRewardData::IsCompleted);
  receiveAll->Object().SetActive(!hasOnlyPoints);
  receivePoints->Object().SetActive(hasOnlyPoints);

  // Views are added when the list outgrows them and are kept afterwards; the loop below hides the
  // surplus.
  while (thresholds.size() < rewards.list.size()) {
    MissionRewardIconView& view = engine::InstantiateChild(*threshold, *content);
    // Captures the index and not the reward, because the view is reused while shown changes with
    // each call.
    subscriptions << view.ObserveReceive().Subscribe(
        [this, index = thresholds.size()](auto) { onReceive.OnNext({shown.list.at(index)}); });
    view.Object().SetName("Threshold" + std::to_string(thresholds.size()));
    thresholds.emplace_back(view);
  }
  for (size_t i = 0; i < thresholds.size(); ++i) {
    thresholds[i]->Object().SetActive(i < rewards.list.size());
    if (i >= rewards.list.size()) continue;
    // A section starts where the previous reward ends, which needs a list in ascending order of
    // count. With rewards at 20 and 40 and 25 points, the first section is full and the second a
    // quarter full.
    const uint32_t previous = i == 0 ? 0 : rewards.list[i - 1].count;
    thresholds[i]->Show(rewards.list[i], FractionBetween(previous, rewards.list[i].count, rewards.currentCount));
  }
}

void ImportantMissionBottomView::SetModel(const MissionRewardData& groupReward, uint32_t receivedCount) {
  // The exchange stores the new reward and yields the old one. The character, message and icons
  // are thus set only when the group changes, while the count, gauge and button follow each call.
  const bool isNewGroup = std::exchange(reward, groupReward).mstID != groupReward.mstID;
  valueText->SetText(app::Term("Mission/ValueOf", receivedCount, reward.count));
  gauge->SetFillAmount(FractionBetween(0, reward.count, receivedCount));
  receiveButton->SetInteractable(reward.IsCompleted());
  if (!isNewGroup) return;

  const auto group = master::MissionMaster::FindImportantMissionGroupById(reward.mstID);
  naviCharacter->SetAssetPath(std::to_string(group->introduce_character_resource_id()));
  messageText->SetText(master::MasterUtil::GetText(group->text_description()));
  rewardsView->SetReceiveBonus(reward.GetMissionRewards());
  rewardsView->OpenDetailsOnTap();
}

rx::Observable<std::vector<MissionRewardData>> ImportantMissionBottomView::ObserveReceive() const {
  return receiveButton->ObserveClick().Select([this](auto) { return std::vector{reward}; });
}

}  // namespace goals
