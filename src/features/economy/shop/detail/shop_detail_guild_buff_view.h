// The details of a guild's buffs: one with its levels, or all that don't run yet.

#pragma once

#include "features/economy/shop/detail/shop_detail_base_view.h"
#include "features/economy/shop/rules/guild_buff.h"
#include "ui/buttons/buttons.h"

namespace economy {

class ShopDetailGuildBuffView : public ShopDetailBaseView {
 private:
  void Started() override;
  void Show(const ShopItem& shown) override;
  ProductPurchasePtr MakePurchase() const override;
  void ShowLevels(const GuildBuff& buff);
  void ShowLevelUp(const GuildBuff& buff);
  engine::Task<> CelebrateRaised() override;

  engine::Ref<engine::Text> nowLevelBuffLevelText{this, "nowLevelBuffLevelText"};
  engine::Ref<engine::Text> nowLevelBuffValueText{this, "nowLevelBuffValueText"};
  engine::Ref<engine::SceneObject> nextLevelBuffView{this, "nextLevelBuffView"};
  engine::Ref<engine::Text> nextLevelBuffLevelText{this, "nextLevelBuffLevelText"};
  engine::Ref<engine::Text> nextLevelBuffValueText{this, "nextLevelBuffValueText"};
  engine::Ref<ui::CommonButtonCurrencyView> levelUpButton{this, "levelUpButton"};
  engine::Ref<engine::Text> lockText{this, "lockText"};  // the reason why the level can't be raised
  engine::Ref<engine::SceneObject> levelUpEffect{this, "levelUpEffect"};
  engine::Ref<ui::AssetBundleImage> raisedImage{this, "raisedImage"};
};

class ShopDetailGuildAllBuffView : public ShopDetailBaseView {
 private:
  void Show(const ShopItem& shown) override;
  ProductPurchasePtr MakePurchase() const override;

  engine::Ref<engine::Text> allBuffContents{this, "allBuffContents"};
};

}  // namespace economy
