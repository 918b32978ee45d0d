#include "features/common/header/header_menu_view.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/header/main_menu/main_menu_view.h"
#include "features/common/unlocks/content_difficulty_view.h"
#include "ui/buttons/help_button.h"

namespace common {

HeaderMenuHomeView::HeaderMenuHomeView() = default;
HeaderMenuHomeView::~HeaderMenuHomeView() = default;

void HeaderMenuHomeView::SetType(ContentType::Enum type) {
  buttonHome->Object().SetActive(type != ContentType::Hideout);
  buttonHome->SetInteractable(type != ContentType::Home);
  buttonHomeForRoriz->Object().SetActive(type == ContentType::Hideout);
}

rx::Observable<rx::Unit> HeaderMenuHomeView::ObserveTapHome() const { return buttonHome->ObserveClick(); }

rx::Observable<rx::Unit> HeaderMenuHomeView::ObserveTapHomeForRoriz() const {
  return buttonHomeForRoriz->ObserveClick();
}

HeaderMenuView::HeaderMenuView() = default;
HeaderMenuView::~HeaderMenuView() = default;

ui::HelpButton& HeaderMenuView::HelpButton() const { return *helpButton; }
MainMenuView& HeaderMenuView::MainMenu() const { return *mainMenuView; }

void HeaderMenuView::SetSceneName(const std::string& name) { sceneName->SetText(name); }

void HeaderMenuView::SetShowSceneName(bool isShow) {
  sceneName->Object().SetActive(isShow);
  backButtonView->Object().SetActive(isShow);
}

void HeaderMenuView::SetContentDifficulty(uint32_t difficulty) {
  if (contentDifficultyView) contentDifficultyView->SetDifficulty(difficulty);
}

void HeaderMenuView::SetMainMenu(ContentType::Enum type, bool isShowMainMenu, ClickInterceptor onClick,
                                 SubMenuBlockView* subMenu) {
  if (!mainMenuView) return;
  mainMenuView->Object().SetActive(isShowMainMenu);
  headerMenuHome->SetType(type);
  // The home button leaves the screen just as the menu does, so it is offered and intercepted with it.
  headerMenuHome->Object().SetActive(isShowMainMenu);
  mainMenuPresenter.reset();
  if (!isShowMainMenu) return;

  mainMenuPresenter = std::make_unique<MainMenuPresenter>(*mainMenuView, std::move(onClick), subMenu);
  mainMenuPresenter->Offer(headerMenuHome->ObserveTapHome().Select([](auto) { return ContentType::Home; }));
}

void HeaderMenuView::OpenMainMenuImmediately() {
  if (mainMenuView) mainMenuView->Open(false);
}

void HeaderMenuView::CloseMainMenuImmediately() {
  if (mainMenuView) mainMenuView->Close();
}

}  // namespace common
