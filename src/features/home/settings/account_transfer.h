// Moves an account to another device. On the old device, the player sets a password and gets a transfer code; on the
// new one, the player enters both.

#pragma once

#include <optional>

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

namespace home {

struct InheritData {
  std::string code, password;
};

// The server accepts only passwords of this length.
bool IsValidTransferPassword(std::string_view password);

class DataInheritInputPasswordFrom : public engine::Component {
 public:
  DataInheritInputPasswordFrom();
  ~DataInheritInputPasswordFrom() override;
  // `onSubmit` is called once the server has accepted the password. Errors are shown to the player.
  rx::Disposable Setup(std::function<void(const InheritData&)> onSubmit);

 private:
  engine::Ref<engine::InputField> passwordInputField{this, "passwordInputField"};
  engine::Ref<engine::Button> buttonToSubmit{this, "buttonToSubmit"};
};

// Returns none if the player closes the dialog.
class DataInheritInputPasswordDialog : public ui::ClosableDialogView<std::optional<InheritData>> {
 public:
  ~DataInheritInputPasswordDialog() override;
  rx::Disposable Setup();

 private:
  engine::Ref<DataInheritInputPasswordFrom> from{this, "from"};
};

class DataInheritInputPasswordResultDialog : public ui::ClosableDialogView<> {
 public:
  DataInheritInputPasswordResultDialog();
  ~DataInheritInputPasswordResultDialog() override;
  rx::Disposable Setup(const InheritData& data);

 private:
  engine::Ref<engine::Text> textOfCode{this, "textOfCode"}, textOfPassword{this, "textOfPassword"};
};

// The dialog for the new device. The client then restarts with the transferred account.
class DataInheritDialog : public ui::ClosableDialogView<> {
 public:
  DataInheritDialog();
  ~DataInheritDialog() override;
  rx::Disposable Setup();

 private:
  engine::Task<> InheritAsync(std::string code, std::string password);

  engine::Ref<engine::InputField> codeInputField{this, "codeInputField"};
  engine::Ref<engine::InputField> passwordInputField{this, "passwordInputField"};
  engine::Ref<engine::Button> buttonToSubmit{this, "buttonToSubmit"};
  rx::SerialDisposable alert;
};

}  // namespace home
