#include "ui/buttons/badge_view.h"

#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"

namespace ui {
namespace {

constexpr int kMaxDispValue = 99;

}  // namespace

BadgeView::BadgeView() = default;
BadgeView::~BadgeView() = default;

void BadgeView::Show(int quantity) {
  Object().SetActive(true);
  SetQuantity(quantity);
}

void BadgeView::SetQuantity(int quantity) {
  if (textQuantity) textQuantity->SetText(quantity == 0 ? "" : app::ToPlusStringIfReachMax(quantity, kMaxDispValue));
}

void BadgeView::Hide() { Object().SetActive(false); }
bool BadgeView::IsShow() const { return Object().IsActive(); }

}  // namespace ui
