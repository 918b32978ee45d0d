// The detail of a boost for the guild contest.

#pragma once

#include "features/economy/shop/detail/shop_detail_base_view.h"

namespace economy {

class ShopDetailGvEBoostView : public ShopDetailBaseView {
 private:
  void Describe() override;
  void Show(const ShopItem& shown) override;
  ProductPurchasePtr MakePurchase() const override;

  engine::Ref<engine::Text> remainText{this, "remainText"};
  engine::Ref<engine::Text> assultOrderCountText{this, "assultOrderCountText"};
};

}  // namespace economy
