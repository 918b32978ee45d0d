#include "features/common/rewards/popups/bonus_detail_popup_view.h"

#include "features/common/feature_dialogs.h"
#include "features/common/rewards/rules/bonus_equipment.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/items/equipment/rules/lightweight_rune.h"
#include "pmaster/equipment.pb.h"

namespace common {

void BonusDetailPopupView::Setup(const Bonus& bonus, bool isShowQuantity) {
  bonusIconView->ShowQuantity(isShowQuantity);
  bonusIconView->SetBonus(bonus);
  bonusIconView->SetButtonInteractable(false);
  nameText->SetText(bonus.Name());
  descriptionText->SetText(bonus.Description());

  const bool canTryOn = bonus.equipment && bonus.equipment->trying_on_base_equipment_character_id() != 0;
  Offer(*tryingOnClothesButton, canTryOn, [this, bonus] { OpenTryOn(bonus); });
  Offer(*detailButton, bonus.equipment && !canTryOn, [this, bonus] { OpenEquipmentDetail(bonus); });
  Offer(*runeDetailButton, bonus.rune && items::IsRuneDetailAvailable(*bonus.rune),
        [this, bonus] { OpenRuneDetail(bonus); });
}

void BonusDetailPopupView::Offer(engine::Button& button, bool isOffered, std::function<void()> open) {
  button.Object().SetActive(isOffered);
  subscriptions << button.ObserveClick().Subscribe([open = std::move(open)](auto) { open(); });
}

// Hides the popup while a dialog is open, since it would lie over the dialog.
std::function<void()> BonusDetailPopupView::HideUntilCalled() {
  Object().SetActive(false);
  return [popup = engine::Weak<BonusDetailPopupView>(this)] {
    if (popup) popup->Object().SetActive(true);
  };
}

void BonusDetailPopupView::OpenTryOn(const Bonus& bonus) {
  subscriptions << FeatureDialogs::Instance().tryOnEquipment(CreateFromBonusEquipment(bonus), HideUntilCalled());
}

void BonusDetailPopupView::OpenEquipmentDetail(const Bonus& bonus) {
  FeatureDialogs::Instance().openEquipment(CreateFromBonusEquipment(bonus), HideUntilCalled());
}

void BonusDetailPopupView::OpenRuneDetail(const Bonus& bonus) {
  FeatureDialogs::Instance().openRune(*bonus.rune, HideUntilCalled());
}

}  // namespace common
