#include "features/economy/shop/detail/shop_detail_base_view.h"

#include "app/busy/shared_interactable_mask.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "features/economy/shop/rules/shop_item_texts.h"

namespace economy {
namespace {

bool CanBuy(ShopItemPurchaseState state) {
  return state == ShopItemPurchaseState::InStock || state == ShopItemPurchaseState::Free ||
         state == ShopItemPurchaseState::InPurchasing;
}

}  // namespace

void ShopDetailBaseView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  subscriptions << purchaseButton->ObserveClick().Subscribe([this](auto) {
    if (const auto purchase = MakePurchase()) return AskPurchase(purchase);
    Reload();  // the offer has just run out
  });
}

void ShopDetailBaseView::SetShopItem(ShopItemPtr value) {
  item = std::move(value);
  Describe();
  effectObj->SetActive(item->IsShowEffect());
  expProgressBar->ShowCurrent(item->ContainsExpBonus());
  Reload();
  const auto changes = rx::Interval(1).AsUnit().Merge(item->UserData()->ObserveChanged());
  subscriptions << changes.Subscribe([this](auto) { Reload(); });
}

void ShopDetailBaseView::Describe(const assets::AssetPath& picture, const std::string& name,
                                  const std::string& description) {
  itemImage->SetAssetPath(picture);
  nameText->SetText(name);
  descriptionText->SetText(description);
}

void ShopDetailBaseView::Reload() {
  const std::string label = LabelText(*item);
  labelText->SetText(label);
  labelText->Object().SetActive(!label.empty());
  const std::string terms = PurchaseTerms(*item);
  termsText->SetText(terms);
  termsText->Object().SetActive(!terms.empty());
  const auto state = item->CurrentPurchaseState();
  // A running pack shows its price, since it can be extended.
  state == ShopItemPurchaseState::InPurchasing ? price->ShowPrice(item->Payment()) : price->Show(*item);
  buyLabel->Object().SetActive(CanBuy(state) && state != ShopItemPurchaseState::Free);
  const bool takesThem = item->Payment().ViewCurrencyType() == ExplainedOrbs();
  useOrbNotificationText->Object().SetActive(takesThem && state != ShopItemPurchaseState::Free);
  Show(*item);
  purchaseButton->SetInteractable(CanBuy(state) && !item->IsExpired() && item->IsUnlocked() && MakePurchase());
}

void ShopDetailBaseView::ShowPurchaseButton(bool isShown) { purchaseButton->Object().SetActive(isShown); }

engine::Task<> ShopDetailBaseView::WhileOpen(engine::Task<> task) {
  Run(task);
  return task;
}

engine::Task<> ShopDetailBaseView::FillBar(common::JobExperienceArgs gain) {
  if (!gain.HasChangeExp()) co_return;
  const auto lock = app::LockInput();
  expProgressBar->Setup(gain);
  co_await expProgressBar->Show();
  if (!gain.HasJobLeveledUp()) co_return;
  jobLvUpView->Setup(gain);
  co_await jobLvUpView->Show();
}

}  // namespace economy
