// Moves an account to another device: the old one sets a password and is told the account's code, the new one gives
// both.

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

// A password that would do: the server knows no others.
bool IsValidTransferPassword(std::string_view password);

class DataInheritInputPasswordFrom : public engine::Component {
 public:
  DataInheritInputPasswordFrom();
  ~DataInheritInputPasswordFrom() override;
  // Told when the server has taken the password. A refusal was shown to the player.
  rx::Disposable Setup(std::function<void(const InheritData&)> onSubmit);

 private:
  engine::Ref<engine::InputField> passwordInputField{this, "passwordInputField"};
  engine::Ref<engine::Button> buttonToSubmit{this, "buttonToSubmit"};
};

// The result is none if the player has changed their mind.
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

// On the new device. Afterwards the client starts anew, as that account.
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
