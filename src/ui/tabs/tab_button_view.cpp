#include "ui/tabs/tab_button_view.h"

#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/buttons/badge_view.h"
#include "ui/tweens/tween_invoker_for_tab_label.h"

namespace ui {

TabButtonView::TabButtonView() = default;
TabButtonView::~TabButtonView() = default;

void TabButtonView::SetTabName(const std::string& name) {
  for (const auto* const text : {&textTabNameOff, &textTabNameOn}) (*text)->SetText(name);
}

void TabButtonView::SetTabIcon(const std::string& iconName) {
  if (!iconName.empty()) SetTabIcon(assets::ResourceContext::Instance().Icon(iconName));
}

void TabButtonView::SetTabIcon(const engine::SpritePtr& sprite) {
  for (const auto* const icon : {&tabIconOff, &tabIconOn}) {
    if (*icon) (*icon)->SetSprite(sprite);
  }
}

void TabButtonView::SetQuantity(uint32_t quantity) {
  for (const auto* const text : {&quantityOff, &quantityOn}) {
    if (*text) (*text)->SetText(std::to_string(quantity));
  }
}

void TabButtonView::SetShowBadge(bool isShown) {
  if (badge) isShown ? badge->Show(0) : badge->Hide();
}

void TabButtonView::SetFrame(const engine::Color& color) {
  if (frame) frame->SetColor(color);
}

void TabButtonView::SetInteractable(bool isInteractable) { buttonTab->SetInteractable(isInteractable); }

void TabButtonView::Select(bool isSelected) {
  selectOff->SetActive(!isSelected);
  selectOn->SetActive(isSelected);
  if (invoker) (isSelected ? invoker->PlayAnimationForSelect() : invoker->PlayAnimationForDeselect()).Forget();
}

rx::Observable<rx::Unit> TabButtonView::ObserveClick() const { return buttonTab->ObserveClick(); }

}  // namespace ui
