// The detail of a limited pack: its steps, and the rewards of those that the player has reached.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/economy/shop/detail/shop_detail_base_view.h"
#include "features/economy/shop/rules/limited_pack.h"
#include "ui/lists/scroll_list_controller.h"

namespace economy {

class ShopDetailLimitedPackListItemView : public engine::Component {
 public:
  void Show(const ShopLimitedPackCondition& condition, ShopItemPurchaseState packState,
            std::function<void()> onReceive);

 private:
  engine::Ref<engine::Text> conditionText{this, "conditionText"};
  engine::Ref<common::BonusIconListView> rewards{this, "rewards"};
  engine::Ref<engine::Button> receiveButton{this, "receiveButton"};
  engine::Ref<engine::Text> receiveLabel{this, "receiveLabel", engine::Under{"receiveButton"}};
  rx::SerialDisposable taps;
};

class ShopDetailLimitedPackView : public ShopDetailBaseView {
 private:
  void Started() override;
  void Show(const ShopItem& shown) override;
  app::Currency ExplainedOrbs() const override { return app::Currency::BlueOrb; }
  engine::Task<> ReceiveReward(const pmaster::SpecialItemConfig* step);

  engine::Ref<common::BonusIconListView> purchaseBonuses{this, "purchaseBonuses"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<ShopDetailLimitedPackListItemView, ShopLimitedPackCondition>> steps;
  std::optional<std::pair<ShopItemPurchaseState, std::vector<ShopLimitedPackReceiveState>>> shownState;
  rx::Subject<const pmaster::SpecialItemConfig*> receipts;
};

}  // namespace economy
