#include "features/economy/shop/detail/shop_detail_daily_pack_view.h"

#include "engine/scene/scene_object.h"
#include "features/common/rewards/item_get.h"
#include "features/economy/shop/detail/shop_receive_daily_pack_dialog_view.h"
#include "features/economy/shop/received_bonuses.h"
#include "features/economy/shop/rules/pack_term.h"
#include "net/api/shop_api.h"
#include "ui/dialogs/open_closable.h"

namespace economy {

using app::Term;

void ShopDetailDailyPackView::Started() {
  RunOn(receiveButton->ObserveClick(), [this] { return ReceiveReward(); });
}

void ShopDetailDailyPackView::Show(const ShopItem& shown) {
  const ShopDetailDailyPack pack(shown);
  const bool isRunning = shown.IsPurchasing();
  const auto& bonus = isRunning ? pack.dailyBonus : pack.dailyBonusMaster;
  ShowPurchaseButton(!isRunning || (pack.remainDayCount < kMostPackDays && !shown.IsExpired()));
  const std::tuple state(isRunning, pack.isReceived, pack.receivedCount, pack.remainDayCount, bonus.quantity);
  if (std::exchange(shownState, state) == state) return;

  beforePurchase->SetActive(!isRunning);
  afterPurchase->SetActive(isRunning);
  purchaseBonuses->SetBonuses(shown.PackBonus());
  purchaseBonuses->OpenDetailsOnTap();
  dailyIcon->SetBonus(bonus);
  dailyIcon->OpenDetailsOnTap();
  progress->Show(pack, false);
  endText->SetText(Term("Shop/DailyPackRemainDate", pack.endDateText));
  missText->SetText(Term("Shop/MaxDaysReceiveSomeItemsLabel", pack.maxMissCount));
  receiveButton->Object().SetActive(isRunning && !pack.isReceived);
  receivedMark->SetActive(isRunning && pack.isReceived);
}

engine::Task<> ShopDetailDailyPackView::ReceiveReward() {
  const auto reply = co_await net::ShopApi::ReceiveDailyPackAsync(Item()->Id());
  const auto show = [item = Item(), received = ReceivedBonuses(*reply)](ShopReceiveDailyPackDialogView& view) {
    view.Show(item->Name(), received, ShopDetailDailyPack(*item));
  };
  co_await ui::ShowClosable<ShopReceiveDailyPackDialogView>(show);

  auto extra = common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->daily_bonus_receive_list());
  if (extra.empty()) co_return;
  const auto terms = Item()->SpecialItemConfigList();
  const auto delivery =
      terms.empty() ? master::RewardDeliveryType::None : master::GetRewardDeliveryType(terms.front()->param2());
  co_await common::ItemGet::Open(std::move(extra), {.rewardDeliveryType = delivery});
}

}  // namespace economy
