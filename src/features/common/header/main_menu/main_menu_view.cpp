#include "features/common/header/main_menu/main_menu_view.h"

#include "engine/scene/instantiate.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "features/common/header/main_menu/main_menu_panel_view.h"
#include "ui/buttons/badge_view.h"
#include "ui/resident_view.h"

namespace common {
namespace {

engine::SceneObject& ScreenOf(engine::SceneObject& part) {
  engine::SceneObject* screen = &part;
  while (screen->Parent() && screen->Parent()->Get<engine::RectTransform>()) screen = screen->Parent();
  return *screen;
}

}  // namespace

MainMenuView::MainMenuView() = default;
MainMenuView::~MainMenuView() = default;

void MainMenuView::Created() {
  subscriptions << openButton->ObserveClick().Subscribe([this](auto) { Open(true); });
}

void MainMenuView::Destroyed() {
  if (panel.Value()) panel.Value()->Object().Destroy();
}

void MainMenuView::Open(bool isAnimated) {
  // The header is a strip at the top and drawn first; the panel has to cover the whole screen.
  if (!panel.Value()) panel = engine::InstantiateChild(ui::ResidentView<MainMenuPanelView>(), ScreenOf(Object()));
  panel.Value()->Open(isAnimated);
}

void MainMenuView::Close() {
  if (panel.Value()) panel.Value()->Close();
}

void MainMenuView::SetShowBadge(bool isShow) { isShow ? badgeView->Show(0) : badgeView->Hide(); }

}  // namespace common
