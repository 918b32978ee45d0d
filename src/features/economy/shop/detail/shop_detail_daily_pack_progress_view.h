// The way to a daily pack's extra reward: a numbered step for each collection.

#pragma once

#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/economy/shop/rules/daily_pack.h"
#include "ui/lists/recycle_prefab.h"

namespace economy {

class ShopDetailDailyPackProgressArrowView : public engine::Component {
 public:
  void Show(uint32_t number, bool isLit, bool isReached);  // the reached one is the latest collection

 private:
  engine::Ref<engine::SceneObject> lit{this, "lit"}, reached{this, "reached"};
  engine::Ref<engine::Text> numberText{this, "numberText"};
};

class ShopDetailDailyPackProgressView : public engine::Component {
 public:
  // With `isResult`, a full row stays lit although the count has restarted.
  void Show(const ShopDetailDailyPack& pack, bool isResult);

 private:
  engine::Nested<ui::RecyclePrefab<ShopDetailDailyPackProgressArrowView>> steps{this, "steps"};
  engine::Ref<common::BonusIconView> addBonusIcon{this, "addBonusIcon"};
  engine::Ref<engine::SceneObject> fullEffect{this, "fullEffect"};
  engine::Ref<engine::Text> addRewardText{this, "addRewardText"};
};

}  // namespace economy
