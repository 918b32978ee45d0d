#include "features/common/header/main_menu/main_menu_view.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "features/common/unlocks/content_button_view.h"
#include "features/common/unlocks/content_transition.h"
#include "scene/back_key_event.h"
#include "ui/buttons/badge_view.h"
#include "ui/tweens/tween_invoker_for_window.h"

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
  subscriptions << openButton->ObserveClick().Subscribe([this](auto) {
    Show();
    Run(menuRoot->PlayAnimationForEnter());
  });
  subscriptions << closeButton->ObserveClick().Subscribe([this](auto) { Close(); });
  subscriptions << fullScreenCloseButton->ObserveClick().Subscribe([this](auto) { closeButton->Click(); });
  for (auto* const button : Buttons()) {
    const auto type = button->Type();
    if (ContentTransition::IsJumpExternalSite(type))
      button->Object().SetActive(!ContentTransition::GetUrl(type).empty());
  }
}

void MainMenuView::Destroyed() {
  if (menuRoot) menuRoot->Object().Destroy();
}

void MainMenuView::Show() {
  // The header is a strip at the top and drawn first; the panel has to cover the whole screen.
  engine::SceneObject& panel = Panel();
  panel.SetParent(&ScreenOf(Object()));
  panel.MoveToFront();
  panel.SetActive(true);
  backKeyEvent = scene::BackKeyEvent::RedirectTo(*closeButton);
}

void MainMenuView::OpenImmediately() {
  Show();
  Run(menuRoot->SkipForEnter());
}

void MainMenuView::Close() {
  backKeyEvent = rx::Disposable();
  if (menuRoot) menuRoot->Object().SetActive(false);
}

bool MainMenuView::IsOpen() const { return Panel().IsActive(); }
engine::SceneObject& MainMenuView::Panel() const { return menuRoot->Object(); }

std::vector<ContentButtonView*> MainMenuView::Buttons() const { return Panel().GetAllInChildren<ContentButtonView>(); }

bool MainMenuView::IsLock(ContentType::Enum type) const {
  return std::ranges::any_of(Buttons(), [type](auto* button) { return button->Type() == type && button->IsLock(); });
}

void MainMenuView::SetShowBadge(bool isShow) { isShow ? badgeView->Show(0) : badgeView->Hide(); }
void MainMenuView::SetActiveGuildEventIcon(bool isActive) { guildEventIconObj->SetActive(isActive); }

}  // namespace common
