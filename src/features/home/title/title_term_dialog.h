// Asks the player to agree to the terms of service and the privacy policy. Returns whether the player agrees.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace home {

class TitleTermDialog : public ui::ClosableDialogView<bool> {
 protected:
  void Created() override;

 private:
  engine::Ref<engine::Button> ShowTermButton{this, "ShowTermButton"};
  engine::Ref<engine::Button> ShowPrivacyPolicyButton{this, "ShowPrivacyPolicyButton"};
  engine::Ref<engine::Button> AgreeButton{this, "AgreeButton"};
  engine::Ref<engine::Button> DisagreeButton{this, "DisagreeButton"};
};

}  // namespace home
