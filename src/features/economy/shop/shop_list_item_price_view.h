// A price with the picture of its currency, or what stands in its place: "Free", "Sold out".

#pragma once

#include "engine/ui/text.h"
#include "features/economy/shop/rules/shop_item.h"
#include "ui/images/asset_bundle_image.h"

namespace economy {

class ShopListItemPriceView : public engine::Component {
 public:
  void Show(const ShopItem& item);  // shows the price, or "Free", "Sold out" and the like
  void ShowPrice(const ShopPayment& payment) { ShowPrice(payment, payment.ViewPrice()); }
  void ShowPrice(const ShopPayment& payment, uint64_t amount);  // `amount` is in the payment's currency

 private:
  void ShowIdleBuffs(const ShopItem& allBuffs);
  void ShowText(const std::string& value, const char* color = "heading");

  engine::Ref<engine::Image> currencyIcon{this, "currencyIcon"};
  engine::Ref<ui::AssetBundleImage> itemIcon{this, "itemIcon"};  // the picture of an item that is the price
  engine::Ref<engine::Text> text{this, "text"};
  uint32_t shownItemIcon = 0;
};

}  // namespace economy
