// Buys an item of the housing shop, after the player has chosen the quantity.

#pragma once

#include "engine/ui/text.h"
#include "features/common/icons/item_icon_view.h"
#include "features/home/housing/rules/roriz_shop.h"
#include "ui/buttons/buttons.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/closable_dialog.h"

namespace home {

// For a locked row, only the condition shows.
engine::Task<> PurchaseRorizShopItem(RorizShopItem item);
std::string WatchAdsText(const RorizShopItem& item);

// Returns the quantity to buy; 0 if the player closes the dialog.
class RorizShopConfirmBuyDialogView : public ui::ClosableDialogView<uint32_t> {
 public:
  void Setup(const RorizShopItem& item);

 private:
  engine::Ref<engine::Text> itemName{this, "itemName"}, description{this, "description"}, textAds{this, "textAds"};
  engine::Ref<engine::Text> label{this, "label"};
  engine::Ref<common::ItemIconView> icon{this, "icon"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<ui::CommonButtonCurrencyView> buttonBuy{this, "buttonBuy"};
  engine::Ref<engine::Button> buttonBuyAds{this, "buttonBuyAds"};
  uint32_t buyQuantity = 1;
};

}  // namespace home
