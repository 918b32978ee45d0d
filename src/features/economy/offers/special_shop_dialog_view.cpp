#include "features/economy/offers/special_shop_dialog_view.h"

#include "app/clock/app_date_time.h"
#include "features/economy/shop/purchase/shop_purchase.h"
#include "features/economy/shop/rules/shop_remain_time.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/web/web_view_request.h"

namespace economy {

void SpecialShopDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  subscriptions << paymentLawButton->ObserveClick().Subscribe(
      [](auto) { ui::WebViewRequest::Show(ui::WebViewUrls::Payment()); });
}

void SpecialShopDialogView::Setup(ShopItemPtr offered, const assets::AssetPath& banner,
                                  scene::SceneNavigator navigator) {
  item = std::move(offered);
  nameText->SetText(item->Name());
  image->SetAssetPath(banner);
  common::Bonuses shown = item->BonusList();
  std::erase_if(shown, [](const common::Bonus& bonus) { return bonus.type == common::BonusType::JobExp; });
  rewards->SetBonuses(shown);
  rewards->OpenDetailsOnTap();
  RunOn(purchaseButton->ObserveClick(), [this, navigator = std::move(navigator)] { return Purchase(navigator); });
}

void SpecialShopDialogView::Update() {
  if (!item) return;
  const auto left = std::max(item->DisplayEndDate() - app::AppDateTime::Now(), engine::TimeSpan());
  timeLimitText->SetText(app::Term("Shop/UntilEnd", ShopRemainTime{left}.GetFormatTimeString()));
  price->Show(*item);
  const auto state = item->CurrentPurchaseState();
  buyLabel->Object().SetActive(state == ShopItemPurchaseState::InStock);
  purchaseButton->SetInteractable(state == ShopItemPurchaseState::InStock || state == ShopItemPurchaseState::Free);
}

engine::Task<> SpecialShopDialogView::Purchase(scene::SceneNavigator navigator) {
  const auto result = co_await RunPurchase(std::make_shared<ProductPurchaseNormal>(item), std::move(navigator));
  if (!result) co_return;
  co_await ui::Inform(app::Term("Shop/PurchaseSuccess", item->Name()));
  SendResult();
}

}  // namespace economy
