#include "features/common/icons/icon_view.h"

#include "engine/rx/sources.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/plate.h"
#include "engine/ui/theme.h"
#include "features/common/icons/icon_picture.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/common/icons/scaled_face.h"
#include "ui/buttons/long_press.h"
#include "ui/input_lock/interactable_masks.h"

namespace common {

IconView::IconView() = default;

void IconView::SetAssetLoader(assets::AssetLoader<engine::Texture> loader) {
  picture->SetAssetLoader(std::move(loader));
}

rx::Observable<rx::Unit> IconView::ObserveClicked() const {
  return button ? button->ObserveClick() : rx::Never<rx::Unit>();
}

// The details of a greyed-out icon say why it can't be chosen, and may change that.
rx::Observable<rx::Unit> IconView::ObserveLongPressed() const {
  constexpr float kHoldSeconds = 0.2f;
  if (!button) return rx::Never<rx::Unit>();
  ui::LongPress& press = ui::LongPress::Of(*button);
  press.seconds = kHoldSeconds;
  const auto isHeldUnlocked = [control = engine::Weak<engine::Button>(button)](bool isHeld) {
    return isHeld && control && control->IsActiveAndEnabled();
  };
  return press.Observe().Where(isHeldUnlocked).Select([](bool) { return rx::Unit(); });
}

engine::Button* IconView::Button() const { return button.Get(); }

void IconView::SetButtonInteractable(bool isInteractable) {
  if (button) button->SetInteractable(isInteractable);
}

void IconView::SetButtonEnabled(bool isEnabled) {
  if (button) ui::SetUsable(*button, isEnabled);
}

void IconView::SetSelected(bool isSelected) { selectedAnimationRootObject->SetActive(isSelected); }
void IconView::SetNew(bool isNew) { newLabelObject->SetActive(isNew); }

void IconView::SetFrameColor(const engine::Color& color) { frameGraphic->SetColor(color); }
engine::Color IconView::DefaultFrameColor() { return engine::ThemeColor("well"); }
void IconView::SetShowFrame(bool isShown) { frameGraphic->Object().SetActive(isShown); }

void IconView::SetActive(bool isActive) { Object().SetActive(isActive); }

void IconView::ShowPicture(const assets::AssetPath& path, proto::Rarity::Enum rarity, const engine::Color& background) {
  picture->Show(path, rarity, background);
  if (rarityMarkView) rarityMarkView->SetRarity(rarity);
  SetSelected(false);
}

}  // namespace common
