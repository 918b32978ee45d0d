/*
 * Fills the dialogs for the total bonus and for the stamp rewards. The first shows a set of
 * parameters handed to it once. The second reads the stored data itself and again after each
 * change, and passes a tapped step through receipts to its Receive.
 */
#include "features/character/achievement_equipment/screen/equipment_achievement_dialogs.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "features/character/stats/parameter_element_view.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "net/api/job_api.h"
#include "pmaster/achievement.pb.h"
#include "proto/nocontent.pb.h"

namespace character {

// Copies the gains into a vector, because the cells ask for them by index, and the cell callback
// keeps that copy beyond this call.
void AchievementParameterDialogView::Setup(const ParameterSet& gains) {
  std::vector<std::pair<Parameter, double>> rows;
  for (const auto& gain : gains) rows.push_back(gain);
  scrollView->UseCells<ParameterElementView>();
  scrollView->ResetList(static_cast<int>(rows.size()), [rows](engine::SceneObject& cell, int index) {
    const auto& [kind, value] = rows[static_cast<size_t>(index)];
    cell.Get<ParameterElementView>()->Set(kind, value, false);
  });
}

// ---- stamps

void StampRewardStepView::Created() {
  iconView->OpenDetailsOnTap();
  // Subscribed once per cell. The member is looked up at the tap, so a reused cell calls what the
  // latest Show has set.
  subscriptions << buttonToReceive->ObserveClick().Subscribe([this](auto) { receive(); });
}

void StampRewardStepView::Show(const StampRewardStep& step, std::function<void()> onReceive) {
  receive = std::move(onReceive);
  // A step shows just the first bonus of its group. An empty group hides the icon and leaves the
  // name blank, and front() must not be called on it.
  const auto bonuses = common::BonusFactory::CreateListByGroupID(step.row->reward_group_id());
  iconView->Active(!bonuses.empty());
  itemName->SetText(bonuses.empty() ? std::string() : bonuses.front().Name());
  if (!bonuses.empty()) iconView->SetBonus(bonuses.front());
  stamp->SetText(app::Term("AchievementEquipment/NeedsStamps", step.row->target_value()));
  receivedRoot->SetActive(step.status == ReceiveStatus::Received);
  buttonToReceive->Object().SetActive(step.status == ReceiveStatus::CanReceive);
}

void StampRewardDialogView::Created() {
  InformationDialogView::Created();
  // StartWith sends one value on subscribing, so the dialog is filled at once and not first at the
  // next change.
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().StartWith(nullptr).Subscribe(
      [this](const auto&) { Refresh(); });
  RunOn(rx::Observable<const pmaster::StampRewardStep*>(receipts), [this](const auto* step) { return Receive(step); });
}

void StampRewardDialogView::Refresh() {
  const StampRewards stamps(app::StoredContext::Instance(), app::AppDateTime::Now());
  totalStamp->SetText(app::Term("AchievementEquipment/TotalStamps", stamps.receivedStampPoint));
  const uint32_t next = stamps.NextRewardStampPoint();
  nextStamp->SetText(next == 0 ? std::string() : app::Term("AchievementEquipment/NextStamps", next));
  const auto position = scrollView->GetContentPosition();
  // The steps are copied because stamps ends with this method, while the cells still need them.
  const auto fill = [this, steps = stamps.steps](engine::SceneObject& cell, int index) {
    const StampRewardStep& step = steps[static_cast<size_t>(index)];
    cell.Get<StampRewardStepView>()->Show(step, [this, row = step.row] { receipts.OnNext(row); });
  };
  scrollView->UseCells<StampRewardStepView>();
  scrollView->ResetList(static_cast<int>(stamps.steps.size()), fill, {}, true);
  scrollView->MoveToTargetPosition(position);
}

// The rewards are shown after the request has completed, so one that throws opens nothing. Their
// list comes from the master data of the step's group, not from the answer.
engine::Task<> StampRewardDialogView::Receive(const pmaster::StampRewardStep* step) {
  co_await net::AchievementEquipmentApi::ReceiveStamp(step->id());
  co_await common::ItemGet::Open(common::BonusFactory::CreateListByGroupID(step->reward_group_id()),
                                 {.rewardDeliveryType = master::RewardDeliveryType::AsPresent});
}

}  // namespace character
