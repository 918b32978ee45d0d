// The common part of the details of all kinds of shop items: the item, what it costs, and the experience that it
// brings.

#pragma once

#include "engine/ui/button.h"
#include "features/common/rewards/experience/job_experience_progress_bar_view.h"
#include "features/common/rewards/experience/job_lv_up_view.h"
#include "features/economy/shop/purchase/product_purchase.h"
#include "features/economy/shop/shop_list_item_price_view.h"
#include "ui/dialogs/closable_dialog.h"

namespace economy {

class ShopDetailBaseView : public ui::ClosableDialogView<> {
 public:
  void SetShopItem(ShopItemPtr value);
  rx::Observable<ProductPurchasePtr> PurchaseShopItem() const { return purchaseAsked; }
  // Fills the experience bar, and celebrates a level-up.
  engine::Task<> ShowExperience(common::JobExperienceArgs gain) { return WhileOpen(FillBar(std::move(gain))); }
  // Celebrates a purchase that has raised the item's own level.
  engine::Task<> ShowRaised() { return WhileOpen(CelebrateRaised()); }

 protected:
  const ShopItemPtr& Item() const { return item; }
  void ShowPurchaseButton(bool isShown);
  ShopListItemPriceView& Price() const { return *price; }
  void Describe(const assets::AssetPath& picture, const std::string& name, const std::string& description);
  void AskPurchase(ProductPurchasePtr purchase) { purchaseAsked.OnNext(purchase); }
  void Reload();
  // The purchase behind the button; null while the player has yet to choose something.
  virtual ProductPurchasePtr MakePurchase() const { return std::make_shared<ProductPurchaseNormal>(item); }
  // The kind of orbs whose use is explained below the item if they are its price.
  virtual app::Currency ExplainedOrbs() const { return app::Currency::RedOrb; }

 private:
  void Created() override;
  engine::Task<> WhileOpen(engine::Task<> task);
  engine::Task<> FillBar(common::JobExperienceArgs gain);
  virtual engine::Task<> CelebrateRaised() { return engine::Finished(); }
  // Called once, before the first Show.
  virtual void Describe() { Describe(item->AssetPath(), item->Name(), item->Description()); }
  // Called at first, each second, and when the player's data change.
  virtual void Show(const ShopItem& shown) = 0;

  // Places that layouts fill: the part of each kind of item, and the row of buttons.
  engine::Ref<engine::SceneObject> body{this, "body"}, buttons{this, "buttons"};
  engine::Ref<ui::AssetBundleImage> itemImage{this, "itemImage"};
  engine::Ref<engine::SceneObject> effectObj{this, "effectObj"};
  engine::Ref<engine::Text> labelText{this, "labelText"}, nameText{this, "nameText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"}, termsText{this, "termsText"};
  engine::Ref<engine::Text> useOrbNotificationText{this, "useOrbNotificationText"};
  engine::Ref<engine::Button> purchaseButton{this, "purchaseButton"};
  engine::Ref<engine::Text> buyLabel{this, "buyLabel"};  // before a price
  engine::Ref<ShopListItemPriceView> price{this, "price", engine::Under{"purchaseButton"}};
  engine::Ref<common::JobExperienceProgressBarView> expProgressBar{this, "expProgressBar"};
  engine::Ref<common::JobLvUpView> jobLvUpView{this, "jobLvUpView"};

  ShopItemPtr item;
  rx::Subject<ProductPurchasePtr> purchaseAsked;
};

}  // namespace economy
