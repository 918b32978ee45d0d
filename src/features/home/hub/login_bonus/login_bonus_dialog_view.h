// Shows a calendar on arrival, asks the server for today's reward and stamps the day. The player closes it.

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
  LoginBonusReceipt receipt;  // null when the calendar has expired or the server refused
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

// Grants the bonuses in the designers' order, those without a dialog silently. Returns what was received; a refusal
// cancels it.
struct LoginBonusProcedure {
  static engine::Task<std::vector<LoginBonusReceipt>> ExecuteAsync(std::vector<LoginBonus> bonuses);
};

}  // namespace home
