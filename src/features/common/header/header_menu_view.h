// The bar at the top of every menu screen: back, title, help, difficulty, currencies, home and the main menu.
// HeaderMenuPresenter connects it.

#pragma once

#include "engine/scene/component.h"
#include "features/common/header/header_menu_back_button_view.h"
#include "features/common/header/header_menu_currencies_block.h"
#include "features/common/header/main_menu/main_menu_presenter.h"

namespace ui {
class HelpButton;
}

namespace common {

class ContentDifficultyView;

// The home button. In the player's own room it leads back to the hub's menus.
class HeaderMenuHomeView : public engine::Component {
 public:
  HeaderMenuHomeView();
  ~HeaderMenuHomeView() override;

  void SetType(ContentType::Enum type);
  rx::Observable<rx::Unit> ObserveTapHome() const;
  rx::Observable<rx::Unit> ObserveTapHomeForRoriz() const;

 private:
  engine::Ref<engine::Button> buttonHome{this, "buttonHome"}, buttonHomeForRoriz{this, "buttonHomeForRoriz"};
};

class HeaderMenuView : public engine::Component {
 public:
  HeaderMenuView();
  ~HeaderMenuView() override;

  void SetSceneName(const std::string& name);
  void SetShowSceneName(bool isShow);  // shows or hides the title and the back button
  // 1 (easy) to 5 (expert); 0 hides the badge.
  void SetContentDifficulty(uint32_t difficulty);
  // Does nothing in a layout without a main menu.
  void SetMainMenu(ContentType::Enum type, bool isShowMainMenu, ClickInterceptor onClick, SubMenuBlockView* subMenu);

  void OpenMainMenuImmediately();
  void CloseMainMenuImmediately();

  HeaderMenuBackButtonView& BackButton() const { return *backButtonView; }
  ui::HelpButton& HelpButton() const;
  HeaderMenuCurrenciesBlock& Currencies() const { return *currencies; }
  HeaderMenuHomeView& GetHomeView() const { return *headerMenuHome; }
  MainMenuView& MainMenu() const;

 protected:
  void Destroyed() override { mainMenuPresenter.reset(); }

 private:
  engine::Ref<HeaderMenuBackButtonView> backButtonView{this, "backButtonView"};
  engine::Ref<engine::Text> sceneName{this, "sceneName"};
  engine::Ref<ui::HelpButton> helpButton{this, "helpButton"};
  engine::Ref<ContentDifficultyView> contentDifficultyView{this, "contentDifficultyView", engine::Optional};
  engine::Ref<HeaderMenuCurrenciesBlock> currencies{this, "currencies"};
  engine::Ref<HeaderMenuHomeView> headerMenuHome{this, "headerMenuHome"};
  engine::Ref<MainMenuView> mainMenuView{this, "mainMenuView", engine::Optional};
  std::unique_ptr<MainMenuPresenter> mainMenuPresenter;
};

}  // namespace common
