// A standard message with a text and up to three buttons, each of which closes it:
//
//   if (!co_await Confirm(Term("Friend/DialogConfirmRemoveFriend", name))) co_return;
//   co_await Inform(Term("Friend/MessageRemoveFriend", name));
//   OpenOk(Term("Friend/MessageBlock", name), [=] { Reload(); });
//   AlertDialog::Builder().SetTitle(…).SetBody(…).SetNeutralButton(…).SetBackKeyButton(BackKeyButton::Neutral)…

#pragma once

#include "app/text/localized_format_string.h"
#include "ui/dialogs/button_dialog.h"

namespace ui {

class AlertDialogView : public ButtonDialogView {
 public:
  struct Content {
    std::string title, body;
  };

  AlertDialogView();
  ~AlertDialogView() override;
  void Show(const Content& content);
  // Sets the text below the title, if there is one.
  void SetBody(const std::string& text);

  // Alerts must work while a request locks the input, as they report its errors.
  app::InteractableMask LockLevel() const override { return app::InteractableMask::Root; }

 private:
  engine::Ref<engine::Text> body{this, "body"};
  std::string titleText;
};

class AlertDialog : public ButtonDialog<AlertDialogView> {
 public:
  class Builder;
  using ButtonDialog::ButtonDialog;
};

class AlertDialog::Builder : public ButtonDialogBuilder<Builder, AlertDialog> {
 public:
  using ButtonDialogBuilder::ButtonDialogBuilder;

  Builder& SetTitle(const std::string& text) { return Set(options->content.title, text); }
  Builder& SetBody(const std::string& text) { return Set(options->content.body, text); }
};

using AlertAction = std::function<void()>;
using AlertDialogPtr = std::shared_ptr<AlertDialog>;

// Shows a message with one button, "Close" by default.
AlertDialogPtr OpenOk(const std::string& body, AlertAction ok = {});
AlertDialogPtr OpenOk(const std::string& body, const std::string& okText, AlertAction ok = {});
// Shows a question with two buttons, "OK" and "Cancel" by default.
AlertDialogPtr OpenOkCancel(const std::string& body, AlertAction ok, AlertAction cancel = {});
AlertDialogPtr OpenOkCancel(const std::string& body, const std::string& okText, AlertAction ok,
                            AlertAction cancel = {});
AlertDialogPtr OpenOkCancel(const std::string& body, const std::string& okText, const std::string& cancelText,
                            AlertAction ok, AlertAction cancel = {});
// Returns the builder of the same message, to change it before it is shown.
AlertDialog::Builder BuildOkCancel(const std::string& body, AlertAction ok, AlertAction cancel = {});

// The same messages for tasks. They complete when the dialog has closed, and throw Cancelled if it was removed without
// an answer.
engine::Task<bool> Confirm(std::string body, std::string okText = app::Term("OK"),
                           std::string cancelText = app::Term("Cancel"));
engine::Task<> Inform(std::string body, std::string okText = app::Term("Close"));

}  // namespace ui
