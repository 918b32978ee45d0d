// The running login bonuses, one at a time, each at the day that was received last. It sends nothing.

#pragma once

#include "features/home/hub/rules/login_bonus.h"
#include "ui/dialogs/open_closable.h"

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
  void Created() override;
  void ShowPage(size_t index);

  engine::Ref<LoginBonusBoardView> board;
  engine::Ref<engine::SceneObject> pager;
  engine::Ref<engine::Button> previousButton, nextButton;
  engine::Ref<engine::Text> pageText;
  std::vector<LoginBonus> bonuses;
  size_t page = 0;
};

}  // namespace home
