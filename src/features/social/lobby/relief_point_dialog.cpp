#include "features/social/lobby/relief_point_dialog.h"

#include "app/text/number_text.h"
#include "engine/ui/text.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "net/api/bonus_api.h"
#include "pmaster/reward.pb.h"
#include "proto/reward.pb.h"
#include "ui/dialogs/until_closed.h"

namespace social {

using common::BonusFactory;

void ReliefPointRewardNode::Set(const ReliefReward& reward, bool isNext) {
  const auto bonuses = BonusFactory::CreateListByGroupID(reward.row->reward_group_id(), BonusFactory::ListType::Hatena);
  iconView->Active(!bonuses.empty());
  if (!bonuses.empty()) {
    iconView->SetBonus(bonuses.front());
    iconView->OpenDetailsOnTap();
  }
  bonusName->SetText(bonuses.empty() ? "" : bonuses.front().Name());
  point->SetText(app::ToCommaString(reward.row->point()));
  nextReward->SetActive(isNext);
  received->SetActive(reward.isReceived);
}

void ReliefPointDialogView::Show() {
  possessionPoint->SetText(app::ToCommaString(ReliefRewards::HeldPoints()));
  const auto all = ReliefRewards::All();
  const auto* const next = all.empty() || all.front().isReceived ? nullptr : all.front().row;
  rewards.emplace(*scrollView);
  rewards->SetList(
      all, [next](ReliefPointRewardNode& node, const ReliefReward& reward) { node.Set(reward, reward.row == next); });
}

engine::Task<> ReliefPointDialogView::Open() {
  common::Bonuses received;
  if (ReliefRewards::CanReceiveAny()) {
    const auto reply = co_await net::ReliefApi::ReceiveReward();
    received = BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->receive_reward_list());
  }
  const auto setUp = [](ReliefPointDialogView& view) { view.Show(); };
  ui::ClosableDialog<ReliefPointDialogView>::Builder builder(ui::ResidentView<ReliefPointDialogView>(), setUp);
  const auto dialog = builder.SetSpawner(ui::NoObjectPooling).BuildOnWindow();
  if (!received.empty()) co_await common::ItemGet::Open(std::move(received));
  co_await ui::UntilClosed(dialog);
}

void ReliefPointButton::Created() {
  Button::Created();
  RunOn(ObserveClick(), &ReliefPointDialogView::Open);
  subscriptions
      << common::BadgePolling::Instance().ObserveState(common::ContentType::ReliefPoint).Subscribe([this](int count) {
           count > 0 ? badge->Show(0) : badge->Hide();
         });
}

}  // namespace social
