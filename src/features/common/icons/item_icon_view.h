// The icon of an item, with its quantity.

#pragma once

#include "features/common/icons/icon_view.h"

namespace engine {
class Text;
}
namespace pmaster {
class Item;
}
namespace ui {
class BadgeView;
}

namespace common {

struct ItemIconData {
  static ItemIconData From(const pmaster::Item& item, uint32_t quantity, bool isUseInfinite = false);

  assets::AssetPath iconAssetPath = {};
  proto::Rarity::Enum rarityType = proto::Rarity::None;
  uint32_t quantity = 0;  // 0 is not shown
  engine::Color backgroundColor = engine::kBlack;
  std::string labelText = {};
  bool isUseInfinite = false;  // hides the quantity
  uint32_t id = 0;
};

class ItemIconView : public IconView {
 public:
  ItemIconView();

  // A picture that the resource list lacks is left out.
  void SetItemIconData(const ItemIconData& data);
  void SetItem(const pmaster::Item& item, uint32_t quantity = 0) {
    SetItemIconData(ItemIconData::From(item, quantity));
  }

  void SetShowBadge(bool isShown);
  void ShowExchangeIcon(bool isShown);
  void SetShowIconBg(bool isShown);

 private:
  engine::Ref<engine::Text> quantityText{this, "quantityText"}, labelText{this, "labelText"};
  engine::Ref<engine::SceneObject> labelObject{this, "labelObject"}, exchangeIconObj{this, "exchangeIconObj"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
};

}  // namespace common
