// Help for players who can't log in: account transfer, clearing the cache, news, terms, contact, and the identifier
// that the support needs.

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

// Create it through Open(), which passes Setup() to the builder. The dialog returns no value;
// closing it only reports that it is done.
class SupportDialog : public ui::ClosableDialogView<> {
 public:
  SupportDialog();
  ~SupportDialog() override;

  // `mayClearCache` must be false during a login, which fills the cache.
  static std::shared_ptr<ui::BaseDialog> Open(const SupportDialog& original, bool mayClearCache = true);
  // Selects the current graphics quality.
  void Setup(bool mayClearCache);

 protected:
  void Created() override;
  void Started() override;

 private:
  // Asks for a password and then shows the transfer data, if there is any.
  void OpenTransferPassword();
  // Blocks the controls of the dialog while it runs, and releases them also when it is cancelled.
  engine::Task<> ClearCache();
  // Cancelling this task while the question is open deletes nothing. Once the player has
  // confirmed, the deletion no longer depends on it.
  engine::Task<> DeleteUserData();

  // Sits on the dialog's own object, so one call blocks all controls inside it.
  engine::Ref<engine::CanvasGroup> rootCanvasGroup{this, "rootCanvasGroup", engine::OnSelf};
  engine::Ref<engine::Button> inheritButton{this, "inheritButton"};
  engine::Ref<engine::Button> dataTransformButton{this, "dataTransformButton"};
  engine::Ref<engine::Button> newsButton{this, "newsButton"};
  engine::Ref<engine::Button> clearCacheButton{this, "clearCacheButton"};
  // Laid out as inactive, so it stays hidden until ClearCache() shows it.
  engine::Ref<engine::SceneObject> clearCacheIndicator{this, "clearCacheIndicator",
                                                       engine::LaidOut{R"({ "@active": false })"}};
  engine::Ref<engine::Button> contactButton{this, "contactButton"};
  engine::Ref<engine::Button> showTermButton{this, "showTermButton"};
  engine::Ref<engine::Button> showPrivacyPolicyButton{this, "showPrivacyPolicyButton"};
  engine::Ref<engine::Button> deleteUserDataButton{this, "deleteUserDataButton"};
  // The values of its buttons must be names of graphics tiers, because ChangeQuality() looks them
  // up.
  engine::Ref<ui::RadioButtonGroup> graphicSettingButtons{this, "graphicSettingButtons"};
  engine::Ref<engine::Text> guidText{this, "guidText"};
  engine::Ref<engine::Button> copyButton{this, "copyButton"};
  engine::Template<DataInheritDialog> inheritDialog{this, "inheritDialog"};
  engine::Template<DataInheritInputPasswordDialog> inheritInputPasswordDialog{this, "inheritInputPasswordDialog"};
  // Filled with the data that inheritInputPasswordDialog returns.
  engine::Template<DataInheritInputPasswordResultDialog> inheritInputPasswordResultDialog{
      this, "inheritInputPasswordResultDialog"};
};

}  // namespace home
