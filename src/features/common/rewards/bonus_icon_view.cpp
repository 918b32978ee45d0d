/*
 * Draws one reward and keeps a copy of it, so that the count can be worked out again when
 * ShowQuantity changes. SetBonus goes through the picture, the count, the marks and the growth
 * texts in turn, switching marks off as well as on because an icon may be recycled. Parts that a
 * layout may leave out are tested before use. The details are left to a BonusTooltipLauncher on
 * the same object, which is added when they are first asked for.
 */
#include "features/common/rewards/bonus_icon_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/icon_picture.h"
#include "features/common/icons/race_mark_view.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/common/icons/scaled_face.h"
#include "features/common/rewards/bonus_tooltip_launcher.h"

namespace common {

BonusIconView::BonusIconView() = default;
BonusIconView::~BonusIconView() = default;

void BonusIconView::SetBonus(const Bonus& value) {
  bonus = value;
  iconObj->SetActive(true);
  picture->Show(value.AssetPath(), value.rarity.value_or(proto::Rarity::None), value.BackgroundColor());
  textRewardName->SetText(value.Name());
  ShowCountOf(value);
  ShowMarks(value);
  ShowGrowth(value);
}

void BonusIconView::OpenDetailsOnTap(BonusDetails details) {
  // GetOrAdd keeps a recycled icon at one launcher, so a later call just changes its two settings.
  auto& launcher = Object().GetOrAdd<BonusTooltipLauncher>();
  launcher.enableEquipmentDetailDialog = details == BonusDetails::EquipmentDialog;
  // Popup sets the two flags to false and true, PlainPopup to false and false, EquipmentDialog to
  // true and true.
  launcher.isShowRandomDetail = details != BonusDetails::PlainPopup;
}

void BonusIconView::CloseDetails() {
  if (auto* const launcher = Object().Get<BonusTooltipLauncher>()) launcher->Close();
}

rx::Observable<rx::Unit> BonusIconView::OnTap() const { return detailButton->ObserveClick(); }

void BonusIconView::ShowQuantity(bool isShown) {
  isShowQuantity = isShown;
  // Before the first bonus there is nothing to count. The flag is stored all the same, and
  // SetBonus applies it.
  if (bonus) ShowCountOf(*bonus);
}

void BonusIconView::ShowCount(bool isShown) { textCount->Object().SetActive(isShown); }
void BonusIconView::ShowName(bool isShown) { textRewardName->Object().SetActive(isShown); }
void BonusIconView::Active(bool isActive) { Object().SetActive(isActive); }
void BonusIconView::SetIconActive(bool isActive) { iconObj->SetActive(isActive); }
void BonusIconView::SetButtonInteractable(bool isInteractable) { detailButton->SetInteractable(isInteractable); }
void BonusIconView::SetTextCountColor(const engine::Color& color) { textCount->SetColor(color); }

// Enhanced equipment has no count, whatever its quantity. A quantity of 1 does count, so it is up
// to ShowQuantity or ShowCount to hide it.
bool BonusIconView::HasCount(const Bonus& shown) const {
  if (isLoginReward && shown.equipmentLevel != 0) return false;
  return shown.quantity != 0 && shown.equipmentEnhancement == 0;
}

void BonusIconView::ShowCountOf(const Bonus& shown) {
  // Sets the visibility afresh, which is why a direct call of ShowCount lasts just until the next
  // bonus.
  ShowCount(isShowQuantity && HasCount(shown));
  textCount->SetText(isShortDispCount || isLoginReward ? app::ToSymbolNumber(shown.quantity)
                                                       : app::ToCommaString(shown.quantity));
}

void BonusIconView::ShowMarks(const Bonus& shown) {
  const bool isEquipment = shown.type == BonusType::Equipment;
  // A recycled icon must not keep the rarity of its last bonus.
  if (rarityView) rarityView->SetRarity(shown.rarity.value_or(proto::Rarity::None));
  if (protectionIcon) protectionIcon->SetActive(shown.isProtection && (isEquipment || shown.type == BonusType::Rune));
  if (skinIcon) skinIcon->SetActive(shown.DisplaySkinIconFlag());
  // The pickup term takes the place of the bonus's own label, as both share one text.
  const std::string label = shown.displayPickupIconFlag ? app::Term("Gacha/Pickup").ToString() : shown.Label();
  labelObject->SetActive(!label.empty());
  textLabel->SetText(label);
  if (raceMarkView) {
    raceMarkView->SetRace(shown.SpecialEffectRace());
    raceMarkView->Object().SetActive(shown.SpecialEffectRace() != proto::Race::None);
  }
  if (jobIconImage) {
    jobIconImage->Object().SetActive(shown.JobId() != 0);
    // The sprite is looked up for a real job alone. With job 0 the old one stays on the hidden
    // image.
    if (shown.JobId() != 0) jobIconImage->SetSprite(assets::ResourceContext::Instance().JobIcon(shown.JobId()));
  }
}

void BonusIconView::ShowGrowth(const Bonus& shown) {
  const bool isEquipment = shown.type == BonusType::Equipment;
  if (textLevel) {
    // Enhanced equipment shows a level even when its level is 0, and the text then raises it to 1:
    // level 0 with enhancement 3 reads as level 1 and "+3".
    textLevel->Object().SetActive(isEquipment && (shown.equipmentLevel != 0 || shown.equipmentEnhancement != 0));
    textLevel->SetText(app::Term("Level", std::max(shown.equipmentLevel, 1u)));
  }
  if (textEnhancement) {
    textEnhancement->Object().SetActive(isEquipment && shown.equipmentEnhancement != 0);
    textEnhancement->SetText(engine::Format("+{0}", shown.equipmentEnhancement));
  }
}

}  // namespace common
