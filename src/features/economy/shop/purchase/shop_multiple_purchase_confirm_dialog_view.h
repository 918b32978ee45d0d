// Asks how many of a shop item the player wants, and shows what they cost together.

#pragma once

#include "engine/ui/button.h"
#include "features/economy/shop/shop_list_item_price_view.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/closable_dialog.h"

namespace economy {

// Its result is the quantity; 0 when it is closed.
class ShopMultiplePurchaseConfirmDialogView : public ui::ClosableDialogView<uint32_t> {
 public:
  void Setup(const ShopItem& item, uint32_t most);

 private:
  engine::Ref<engine::Text> itemName{this, "itemName"}, itemDescription{this, "itemDescription"};
  engine::Ref<ui::AssetBundleImage> itemImage{this, "itemImage"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<engine::Button> buttonPurchase{this, "buttonPurchase"};
  engine::Ref<ShopListItemPriceView> price{this, "price", engine::Under{"buttonPurchase"}};
  uint32_t selectNum = 1;
};

}  // namespace economy
