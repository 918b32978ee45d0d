// Help for players who can't get into the game as usual: moving an account, clearing downloads, news, terms, contact,
// and the identifier that the support asks for.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class CanvasGroup;
class Text;
}  // namespace engine

namespace ui {
class RadioButtonGroup;
}

namespace home {

class DataInheritDialog;
class DataInheritInputPasswordDialog;
class DataInheritInputPasswordResultDialog;

class SupportDialog : public ui::ClosableDialogView<> {
 public:
  SupportDialog();
  ~SupportDialog() override;

  // The cache can't be cleared while a login fills it.
  static std::shared_ptr<ui::BaseDialog> Open(const SupportDialog& original, bool mayClearCache = true);
  // Shows the graphics quality that is in force.
  void Setup(bool mayClearCache);

 protected:
  void Created() override;
  void Started() override;

 private:
  void OpenTransferPassword();
  engine::Task<> ClearCache();
  engine::Task<> DeleteUserData();

  engine::Ref<engine::CanvasGroup> rootCanvasGroup;
  engine::Ref<engine::Button> inheritButton, dataTransformButton, newsButton, clearCacheButton;
  engine::Ref<engine::SceneObject> clearCacheIndicator;
  engine::Ref<engine::Button> contactButton, showTermButton, showPrivacyPolicyButton, deleteUserDataButton;
  engine::Ref<ui::RadioButtonGroup> graphicSettingButtons;
  engine::Ref<engine::Text> guidText;
  engine::Ref<engine::Button> copyButton;
  engine::Template<DataInheritDialog> inheritDialog;
  engine::Template<DataInheritInputPasswordDialog> inheritInputPasswordDialog;
  engine::Template<DataInheritInputPasswordResultDialog> inheritInputPasswordResultDialog;
};

}  // namespace home
