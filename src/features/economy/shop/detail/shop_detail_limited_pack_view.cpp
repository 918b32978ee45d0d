#include "features/economy/shop/detail/shop_detail_limited_pack_view.h"

#include "engine/scene/scene_object.h"
#include "features/common/rewards/item_get.h"
#include "features/economy/shop/received_bonuses.h"
#include "net/api/shop_api.h"

namespace economy {

using app::Term;

void ShopDetailLimitedPackListItemView::Show(const ShopLimitedPackCondition& condition, ShopItemPurchaseState packState,
                                             std::function<void()> onReceive) {
  using enum ShopLimitedPackReceiveState;
  const bool isRunning = packState == ShopItemPurchaseState::InPurchasing;
  const bool isReceived = condition.receiveState == Received && (isRunning || packState == ShopItemPurchaseState::Lack);
  conditionText->SetText(condition.conditionText);
  rewards->SetBonuses(common::BonusFactory::CreateListByGroupID(condition.step->reward_group_id()));
  rewards->OpenDetailsOnTap();
  receiveButton->SetInteractable(isRunning && condition.receiveState == CanReceive);
  receiveLabel->SetText(isReceived ? Term("Shop/LabelReceived") : Term("Shop/LabelReceive"));
  taps = receiveButton->ObserveClick().Subscribe([onReceive = std::move(onReceive)](auto) { onReceive(); });
}

void ShopDetailLimitedPackView::Started() {
  RunOn(receipts.Observe(), [this](const pmaster::SpecialItemConfig* step) { return ReceiveReward(step); });
}

void ShopDetailLimitedPackView::Show(const ShopItem& shown) {
  const auto state = shown.CurrentPurchaseState();
  ShowPurchaseButton(state != ShopItemPurchaseState::InPurchasing);
  const auto conditions = LimitedPackConditions(shown);
  std::pair states(state, std::vector<ShopLimitedPackReceiveState>());
  for (const auto& condition : conditions) states.second.push_back(condition.receiveState);
  if (std::exchange(shownState, states) == states) return;

  if (!steps) {
    steps.emplace(*scrollView);
    purchaseBonuses->SetBonuses(shown.PackBonus());
    purchaseBonuses->OpenDetailsOnTap();
  }
  steps->SetList(conditions,
                 [this, state](ShopDetailLimitedPackListItemView& row, const ShopLimitedPackCondition& condition) {
                   row.Show(condition, state, [this, step = condition.step] { receipts.OnNext(step); });
                 });
}

engine::Task<> ShopDetailLimitedPackView::ReceiveReward(const pmaster::SpecialItemConfig* step) {
  const auto reply = co_await net::ShopApi::ReceivePackAsync(Item()->Id(), step->seq_id());
  co_await common::ItemGet::Open(ReceivedBonuses(*reply),
                                 {.rewardDeliveryType = master::GetRewardDeliveryType(step->reward_group_id())});
}

}  // namespace economy
