// The ready-made message: a text, up to three buttons, and each of them closes it.
//
//   OpenOk(Term("Friend/Blocked"), [=] { Reload(); });
//   OpenOkCancel(Term("Friend/AskRemove", name), [=] { Remove(friendId); });
//   AlertDialog::Builder().SetTitle(…).SetBody(…).SetNeutralButton(…).SetBackKeyButton(BackKeyButton::Neutral)…
//
// Those that belong to the current screen are wrapped: TakeUntilSceneChanged(OpenOk(…)).

#pragma once

#include <string>

#include "app/text/localized_format_string.h"
#include "ui/dialogs/custom_dialog.h"

namespace engine {
class Button;
class HorizontalLayoutGroup;
class Text;
}  // namespace engine

namespace ui {

// A button of a ready-made dialog. Without a text it isn't there.
struct DialogButton {
  std::string text = {};
  std::function<void()> clicked = {};
  bool Active() const { return !text.empty(); }
};

class AlertDialogView : public engine::Component, public IDialogView {
 public:
  AlertDialogView();
  ~AlertDialogView() override;

  // Stands above the body from its next SetBody on.
  void SetTitle(std::string text) { titleText = std::move(text); }
  void SetBody(const std::string& text);
  // Which of the three, by its name for the back key.
  void SetButton(BackKeyButton button, const std::string& text);
  rx::Observable<rx::Unit> ObserveClick(BackKeyButton button) const;

  rx::Disposable SetBackKey(BackKeyButton button) override;
  // Errors are told while a request still holds the input.
  app::InteractableMask LockLevel() const override { return app::InteractableMask::Root; }

 private:
  struct Parts {
    const engine::Ref<engine::Button>& button;
    const engine::Ref<engine::Text>& text;
  };
  Parts Find(BackKeyButton button) const;

  engine::Ref<engine::Text> body;
  engine::Ref<engine::HorizontalLayoutGroup> buttons;
  engine::Ref<engine::Button> negativeButton;
  engine::Ref<engine::Text> negativeButtonText;
  engine::Ref<engine::Button> neutralButton;
  engine::Ref<engine::Text> neutralButtonText;
  engine::Ref<engine::Button> positiveButton;
  engine::Ref<engine::Text> positiveButtonText;
  std::string titleText;
};

struct AlertOptions : ViewOptions<AlertDialogView> {
  std::string title, body;
  DialogButton negative, neutral, positive;
};

class AlertDialog : public CustomDialog<AlertDialogView, AlertOptions> {
 public:
  class Builder;
  using CustomDialog::CustomDialog;

 private:
  void ViewCreated(AlertDialogView& view) override;
  void Wire(AlertDialogView& view, BackKeyButton which, const DialogButton& button);
};

// Texts are translated when they are set. One that has buttons must say which the back key presses, or ignore it.
class AlertDialog::Builder : public DialogBuilder<Builder, AlertDialog> {
 public:
  explicit Builder(DialogSetup<AlertDialogView> setup = {});
  using DialogBuilder::DialogBuilder;

  Builder& SetTitle(const std::string& text) { return Set(options->title, text); }
  Builder& SetBody(const std::string& text) { return Set(options->body, text); }
  Builder& SetNegativeButton(const std::string& text, std::function<void()> clicked = {}) {
    return Set(options->negative, {text, std::move(clicked)});
  }
  Builder& SetNeutralButton(const std::string& text, std::function<void()> clicked = {}) {
    return Set(options->neutral, {text, std::move(clicked)});
  }
  Builder& SetPositiveButton(const std::string& text, std::function<void()> clicked = {}) {
    return Set(options->positive, {text, std::move(clicked)});
  }
};

using AlertAction = std::function<void()>;
using AlertDialogPtr = std::shared_ptr<AlertDialog>;

// One button, "Close" unless another text is given.
AlertDialogPtr OpenOk(const std::string& body, AlertAction ok = {});
AlertDialogPtr OpenOk(const std::string& body, const std::string& okText, AlertAction ok = {});
// Two buttons, "OK" and "Cancel" unless other texts are given.
AlertDialogPtr OpenOkCancel(const std::string& body, AlertAction ok, AlertAction cancel = {});
AlertDialogPtr OpenOkCancel(const std::string& body, const std::string& okText, AlertAction ok,
                            AlertAction cancel = {});
AlertDialogPtr OpenOkCancel(const std::string& body, const std::string& okText, const std::string& cancelText,
                            AlertAction ok, AlertAction cancel = {});
// The same, to be changed before it is shown.
AlertDialog::Builder BuildOkCancel(const std::string& body, AlertAction ok, AlertAction cancel = {});

}  // namespace ui
