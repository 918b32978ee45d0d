// Shows a login bonus on arrival, receives today's reward and stamps the day. The player closes the dialog.

#pragma once

#include "engine/ui/text.h"
#include "features/home/hub/rules/login_bonus.h"
#include "ui/dialogs/closable_dialog.h"

namespace proto {
class LoginBonusReceiveList;
}

namespace home {

class LoginBonusBoardView;

using LoginBonusReceipt = std::shared_ptr<const proto::LoginBonusReceiveList>;

struct LoginBonusResult {
  LoginBonusReceipt receipt;  // null if the bonus has expired or the request was refused
  bool isRefused = false;
};

class LoginBonusDialogView : public ui::ClosableDialogView<LoginBonusResult> {
 public:
  LoginBonusDialogView();
  ~LoginBonusDialogView() override;

  rx::Disposable Setup(const LoginBonus& bonus);

 private:
  engine::Task<> Receive(LoginBonus bonus);
  engine::Task<LoginBonusReceipt> Request(LoginBonus bonus);

  engine::Ref<LoginBonusBoardView> board{this, "board"};
  engine::Ref<engine::Text> receivedText{this, "receivedText"};
};

// Receives the bonuses in the order of the master data. Bonuses without a dialog are received silently. A refused
// request throws Cancelled.
struct LoginBonusProcedure {
  static engine::Task<std::vector<LoginBonusReceipt>> ExecuteAsync(std::vector<LoginBonus> bonuses);
};

}  // namespace home
