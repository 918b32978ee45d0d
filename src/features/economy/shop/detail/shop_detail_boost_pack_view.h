// The detail of a boost pack: its rewards, and the boosts that it grants while it runs.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/economy/shop/detail/shop_detail_base_view.h"
#include "ui/lists/recycle_prefab.h"

namespace economy {

class ShopDetailBoostPackView : public ShopDetailBaseView {
 private:
  void Show(const ShopItem& shown) override;

  engine::Ref<engine::SceneObject> beforePurchase{this, "beforePurchase"}, afterPurchase{this, "afterPurchase"};
  engine::Ref<common::BonusIconListView> purchaseBonuses{this, "purchaseBonuses"};
  engine::Ref<engine::Text> endText{this, "endText"};
  engine::Nested<ui::RecyclePrefab<engine::Text>> effects{this, "effects"};
  bool isFilled = false;
};

}  // namespace economy
