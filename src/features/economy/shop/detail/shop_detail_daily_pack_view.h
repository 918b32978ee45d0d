// The detail of a daily pack: what it will pay, and while it runs, today's reward to be collected.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/economy/shop/detail/shop_detail_base_view.h"
#include "features/economy/shop/detail/shop_detail_daily_pack_progress_view.h"

namespace economy {

class ShopDetailDailyPackView : public ShopDetailBaseView {
 private:
  void Started() override;
  void Show(const ShopItem& shown) override;
  engine::Task<> ReceiveReward();

  engine::Ref<engine::SceneObject> beforePurchase{this, "beforePurchase"}, afterPurchase{this, "afterPurchase"};
  engine::Ref<common::BonusIconListView> purchaseBonuses{this, "purchaseBonuses"};
  engine::Ref<engine::Text> endText{this, "endText"}, missText{this, "missText"};
  engine::Ref<common::BonusIconView> dailyIcon{this, "dailyIcon"};  // the reward of one day, or of the next collection
  engine::Ref<ShopDetailDailyPackProgressView> progress{this, "progress"};
  engine::Ref<engine::Button> receiveButton{this, "receiveButton"};
  engine::Ref<engine::SceneObject> receivedMark{this, "receivedMark"};
  std::optional<std::tuple<bool, bool, uint32_t, int, uint32_t>> shownState;
};

}  // namespace economy
