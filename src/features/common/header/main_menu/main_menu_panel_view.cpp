#include "features/common/header/main_menu/main_menu_panel_view.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "features/common/unlocks/content_button_view.h"
#include "features/common/unlocks/content_transition.h"
#include "scene/back_key_event.h"
#include "ui/resident_view.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace common {

MainMenuPanelView::MainMenuPanelView() = default;
MainMenuPanelView::~MainMenuPanelView() = default;

void MainMenuPanelView::Created() {
  subscriptions << closeButton->ObserveClick().Subscribe([this](auto) { Close(); });
  subscriptions << fullScreenCloseButton->ObserveClick().Subscribe([this](auto) { closeButton->Click(); });
  for (auto* const button : Buttons()) {
    const auto type = button->Type();
    if (ContentTransition::IsJumpExternalSite(type))
      button->Object().SetActive(!ContentTransition::GetUrl(type).empty());
  }
}

std::vector<ContentType::Enum> MainMenuPanelView::Contents() {
  std::vector<ContentType::Enum> contents;
  for (const auto* const button : ui::ResidentView<MainMenuPanelView>().Buttons()) contents.push_back(button->Type());
  return contents;
}

void MainMenuPanelView::Open(bool isAnimated) {
  Object().MoveToFront();
  Object().SetActive(true);
  backKeyEvent = scene::BackKeyEvent::RedirectTo(*closeButton);
  Run(isAnimated ? animation->PlayAnimationForEnter() : animation->SkipForEnter());
}

void MainMenuPanelView::Close() {
  backKeyEvent = rx::Disposable();
  Object().SetActive(false);
}

std::vector<ContentButtonView*> MainMenuPanelView::Buttons() const {
  return Object().GetAllInChildren<ContentButtonView>();
}

void MainMenuPanelView::SetActiveGuildEventIcon(bool isActive) { guildEventIconObj->SetActive(isActive); }

}  // namespace common
