// What the details of all kinds of shop items share: the item, what it costs, and the experience that it brings.

#pragma once

#include "engine/ui/button.h"
#include "features/common/rewards/experience/job_experience_progress_bar_view.h"
#include "features/common/rewards/experience/job_lv_up_view.h"
#include "features/economy/shop/shop_price_view.h"
#include "ui/dialogs/closable_dialog.h"

namespace economy {

class ShopDetailBaseView : public ui::ClosableDialogView<> {
 public:
  void SetShopItem(ShopItemPtr value);
  rx::Observable<rx::Unit> PurchaseShopItem() const { return purchaseAsked; }
  // The bar fills, and a level-up is celebrated.
  engine::Task<> ShowExperience(common::JobExperienceArgs gain);

 protected:
  const ShopItemPtr& Item() const { return item; }
  void ShowPurchaseButton(bool isShown);

 private:
  void Created() override;
  void Reload();
  // At first, each second, and when the player's data change.
  virtual void Show(const ShopItem& shown) = 0;

  engine::Ref<ui::AssetBundleImage> itemImage{this, "itemImage"};
  engine::Ref<engine::SceneObject> effectObj{this, "effectObj"};
  engine::Ref<engine::Text> labelText{this, "labelText"}, nameText{this, "nameText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"}, termsText{this, "termsText"};
  engine::Ref<engine::Text> useOrbNotificationText{this, "useOrbNotificationText"};
  engine::Ref<engine::Button> purchaseButton{this, "purchaseButton"};
  engine::Ref<ShopPriceView> price{this, "price", engine::Under{"purchaseButton"}};
  engine::Ref<common::JobExperienceProgressBarView> expProgressBar{this, "expProgressBar"};
  engine::Ref<common::JobLvUpView> jobLvUpView{this, "jobLvUpView"};

  ShopItemPtr item;
  rx::Subject<rx::Unit> purchaseAsked;
};

}  // namespace economy
