// The running login bonuses as pages to swipe, each at the day that was received last. It sends nothing.

#pragma once

#include "features/home/hub/rules/login_bonus.h"
#include "ui/dialogs/open_closable.h"

namespace ui {
class UICarousel;
}

namespace home {

class LoginBonusBoardView;

class LoginBonusPreviewDialogView : public ui::InformationDialogView {
 public:
  // Asks the server for the bonuses and shows them, or says that there are none.
  static engine::Task<> Open();

  LoginBonusPreviewDialogView();
  ~LoginBonusPreviewDialogView() override;

  void Setup(std::vector<LoginBonus> running);

 private:
  float HeightOf(const LoginBonus& bonus) const;
  void ShowPage(engine::SceneObject& node, const LoginBonus& bonus) const;

  engine::Ref<ui::UICarousel> carousel{this, "carousel"};
  engine::Template<LoginBonusBoardView> board{this, "board"};
};

}  // namespace home
