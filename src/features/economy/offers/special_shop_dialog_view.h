// A special sale: one item at a price of its own, for a limited time.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/economy/shop/shop_list_item_price_view.h"
#include "scene/navigation/scene_navigator.h"
#include "ui/dialogs/closable_dialog.h"

namespace economy {

// The dialog of a special sale. It closes once the item is bought.
class SpecialShopDialogView : public ui::ClosableDialogView<> {
 public:
  void Setup(ShopItemPtr offered, const assets::AssetPath& banner, scene::SceneNavigator navigator);

 private:
  void Created() override;
  void Update() override;
  engine::Task<> Purchase(scene::SceneNavigator navigator);

  engine::Ref<engine::Text> nameText{this, "nameText"}, timeLimitText{this, "timeLimitText"};
  engine::Ref<ui::AssetBundleImage> image{this, "image"};
  engine::Ref<common::BonusIconListView> rewards{this, "rewards"};
  engine::Ref<engine::Button> paymentLawButton{this, "paymentLawButton"}, purchaseButton{this, "purchaseButton"};
  engine::Ref<engine::Text> buyLabel{this, "buyLabel"};
  engine::Ref<ShopListItemPriceView> price{this, "price", engine::Under{"purchaseButton"}};
  ShopItemPtr item;
};

}  // namespace economy
