// Shown in place of the title's way on once the operator has ended the service: what players read then, and where they
// get their money back.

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

  // Whether the master data says that the service has ended by now.
  static bool ShouldOpen();
  static std::shared_ptr<ui::BaseDialog> Open(const AppCloseDialog& original);

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> body{this, "body"};
  engine::Ref<engine::Button> refundButton{this, "refundButton"};
};

}  // namespace home
