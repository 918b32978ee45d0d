// A row with an exchange: the items that it costs and gives.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/common/rewards/rules/exchange.h"
#include "ui/lists/recycle_prefab.h"

namespace goals {

class ItemExchangeMaterialIconView : public engine::Component {
 public:
  void SetExchangeMaterial(const common::ExchangeMaterial& material);

 private:
  engine::Ref<common::BonusIconView> iconView{this, "iconView"};
  engine::Ref<engine::Text> possessionQuantityText{this, "possessionQuantityText"},
      requirementQuantityText{this, "requirementQuantityText"};
};

class ItemExchangeListNodeView : public engine::Component {
 public:
  void SetExchange(const common::Exchange& exchange);
  rx::Observable<rx::Unit> ObserveClicked() const { return exchangeButton->ObserveClick(); }

 private:
  void ShowStock(const common::Exchange& exchange);
  void ShowHousingKind(const common::Exchange& exchange);

  engine::Nested<ui::RecyclePrefab<ItemExchangeMaterialIconView>> materialIcons{this, "materialIcons"};
  engine::Ref<common::BonusIconView> resultIconView{this, "resultIconView"};
  engine::Ref<engine::Text> resultItemName{this, "resultItemName"},
      resultItemPossessionCount{this, "resultItemPossessionCount"}, stockText{this, "stockText"};
  engine::Ref<engine::SceneObject> pickupObject{this, "pickupObject"},
      reachedExchangeCountLimitObject{this, "reachedExchangeCountLimitObject"};
  engine::Ref<engine::Image> rorizItemPositionIcon{this, "rorizItemPositionIcon"};
  engine::Ref<engine::Button> exchangeButton{this, "exchangeButton"};
};

}  // namespace goals
