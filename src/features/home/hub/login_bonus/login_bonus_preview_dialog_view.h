// Shows the current login bonuses on pages, each with the last received day marked. Nothing is received here.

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
  // Requests the bonuses and shows them, or a message if there are none.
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
