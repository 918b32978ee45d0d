// Tells the player that the service has ended, with a link to the refund page. It replaces the login.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class Text;
}

namespace home {

class AppCloseDialog : public ui::ClosableDialogView<> {
 public:
  AppCloseDialog();
  ~AppCloseDialog() override;

  // Tells whether the service has ended, according to the master data.
  static bool ShouldOpen();
  static std::shared_ptr<ui::BaseDialog> Open(const AppCloseDialog& original);

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> body{this, "body"};
  engine::Ref<engine::Button> refundButton{this, "refundButton"};
};

}  // namespace home
