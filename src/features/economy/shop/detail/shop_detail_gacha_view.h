// The detail of a draw that is sold in the shop.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/economy/shop/detail/shop_detail_base_view.h"

namespace economy {

class ShopDetailGachaView : public ShopDetailBaseView {
 private:
  void Show(const ShopItem& shown) override;

  engine::Ref<engine::Text> gachaIconCountText{this, "gachaIconCountText"}, bonusNameText{this, "bonusNameText"};
  engine::Ref<common::BonusIconListView> bonusListView{this, "bonusListView"};
  std::optional<uint32_t> shownStep;
};

}  // namespace economy
