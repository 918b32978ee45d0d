// One item in the list of a tab.

#pragma once

#include "engine/ui/button.h"
#include "features/common/unlocks/lock_view.h"
#include "features/economy/shop/shop_list_item_price_view.h"
#include "ui/buttons/badge_view.h"

namespace economy {

class ShopListItemView : public engine::Component {
 public:
  void SetShopItem(const ShopItemPtr& value, bool isLarge, std::function<void(ShopItemPtr)> onTap);
  void Reload();  // what follows the time and the player's purchases

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> itemImage{this, "itemImage"}, largeImage{this, "largeImage"};
  engine::Ref<engine::SceneObject> effectObj{this, "effectObj"};
  engine::Ref<engine::Text> labelText{this, "labelText"}, nameText{this, "nameText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"}, termsText{this, "termsText"};
  engine::Ref<ShopListItemPriceView> price{this, "price"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
  engine::Ref<common::LockView> lockView{this, "lockView"};
  ShopItemPtr item;
  rx::SerialDisposable taps;
};

}  // namespace economy
