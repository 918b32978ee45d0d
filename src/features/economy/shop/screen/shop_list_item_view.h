// One item in the list of a tab.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "features/common/unlocks/lock_view.h"
#include "features/economy/shop/shop_list_item_price_view.h"
#include "ui/buttons/badge_view.h"

namespace economy {

class ShopListItemView : public engine::Component {
 public:
  enum class Look {
    Normal,
    Large,
    Beside,  // its detail stands beside the list and tells the terms
  };
  void SetShopItem(const ShopItemPtr& value, Look look, std::function<void(ShopItemPtr)> onTap);
  void SetSelected(bool isSelected) { selection->SetActive(isSelected); }
  void Reload();  // refreshes what depends on the time and the player's purchases

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> itemImage{this, "itemImage"}, largeImage{this, "largeImage"};
  engine::Ref<engine::SceneObject> effectObj{this, "effectObj"};
  engine::Ref<engine::Text> labelText{this, "labelText"}, nameText{this, "nameText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"}, termsText{this, "termsText"};
  engine::Ref<ShopListItemPriceView> price{this, "price"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
  engine::Ref<common::LockView> lockView{this, "lockView"};
  engine::Ref<engine::SceneObject> selection{this, "selection"};
  ShopItemPtr item;
  Look look{};
  rx::SerialDisposable taps;
};

}  // namespace economy
