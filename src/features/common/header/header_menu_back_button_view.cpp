/*
 * Runs the back action for both the header's button and the device's back key. GoBack takes the
 * newest interrupt action first, and once none is left it runs backAction, which stays set.
 */
#include "features/common/header/header_menu_back_button_view.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "scene/back_key_event.h"

namespace common {

HeaderMenuBackButtonView::HeaderMenuBackButtonView() = default;
HeaderMenuBackButtonView::~HeaderMenuBackButtonView() = default;

void HeaderMenuBackButtonView::Created() {
  subscriptions << back->ObserveClick().Subscribe([this](auto) { GoBack(); });
  subscriptions << scene::BackKeyEvent::RedirectTo(*back);
}

void HeaderMenuBackButtonView::ClearInteruptAction() {
  if (!isInterupt) stack.clear();
}

void HeaderMenuBackButtonView::GoBack() {
  if (stack.empty()) {
    const Action action = backAction;  // a copy, since the action may replace itself
    if (action) action();
    return;
  }
  // The action leaves the stack before it runs, so one that it pushes itself is kept for the next
  // tap. The flag makes ClearInteruptAction do nothing meanwhile, which keeps the actions of the
  // outer states.
  const Action action = std::move(stack.back());
  stack.pop_back();
  isInterupt = true;
  const rx::Guard done([this] { isInterupt = false; });
  action();
}

HeaderMenuBackOnlyView::HeaderMenuBackOnlyView() = default;
HeaderMenuBackOnlyView::~HeaderMenuBackOnlyView() = default;

void HeaderMenuBackOnlyView::SetShow(bool isShow) { Object().SetActive(isShow); }
rx::Observable<rx::Unit> HeaderMenuBackOnlyView::ObserveTap() const { return buttonBack->ObserveClick(); }

}  // namespace common
