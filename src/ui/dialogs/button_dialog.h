// Dialogs that show some content and up to three buttons. Each button has a text and an action, and closes the dialog.
// A new one only needs a view for its content:
//
//   class GiftDialogView : public ui::ButtonDialogView {
//    public:
//     struct Content { std::string name; };
//     void Show(const Content& content) { name->SetText(content.name); }
//    …
//   };
//   using GiftDialog = ui::ButtonDialog<GiftDialogView>;
//
//   GiftDialog::Builder()
//       .SetContent({.name = "Sword"})
//       .SetPositiveButton(Term("OK"), [=] { Take(); })
//       .SetBackKeyButton(ui::BackKeyButton::Positive)
//       .BuildOnWindow();

#pragma once

#include <string>

#include "ui/dialogs/custom_dialog.h"
#include "ui/resident_view.h"
#include "ui/sounds/in_build_se.h"

namespace client {
enum TutorialEvCode_Enum : int;
}
namespace engine {
class Button;
class Text;
}  // namespace engine

namespace ui {

// A button without a text is hidden.
struct DialogButton {
  std::string text = {};
  std::function<void()> clicked = {};
  bool Active() const { return !text.empty(); }
};

// The back key refers to the buttons by their kind.
class ButtonDialogView : public engine::Component, public IDialogView {
 public:
  ~ButtonDialogView() override;

  void SetButton(BackKeyButton button, const std::string& text);
  rx::Observable<rx::Unit> ObserveClick(BackKeyButton button) const;
  rx::Disposable SetBackKey(BackKeyButton button) override;
  // Makes the positive button a tutorial target. Return the handle from the dialog's setup function.
  rx::Disposable SetPositiveTutorialEvent(client::TutorialEvCode_Enum code);
  // An additional sound for a click, besides that of closing.
  virtual std::optional<InBuildSe> SoundOf(BackKeyButton) const { return {}; }

 protected:
  ButtonDialogView();

 private:
  struct Parts {
    const engine::Ref<engine::Button>& button;
    const engine::Ref<engine::Text>& text;
  };
  Parts Find(BackKeyButton button) const;

  engine::Ref<engine::SceneObject> buttons;
  engine::Ref<engine::Button> negativeButton;
  engine::Ref<engine::Text> negativeButtonText;
  engine::Ref<engine::Button> neutralButton;
  engine::Ref<engine::Text> neutralButtonText;
  engine::Ref<engine::Button> positiveButton;
  engine::Ref<engine::Text> positiveButtonText;
};

template <class TView>
struct ButtonOptions : ViewOptions<TView> {
  typename TView::Content content;
  DialogButton negative, neutral, positive;
};

// Texts are translated when they are set. For a dialog with buttons, define which one the back key presses, or that it
// is ignored.
template <class TSelf, class TDialog>
class ButtonDialogBuilder : public DialogBuilder<TSelf, TDialog> {
 public:
  using View = typename TDialog::View;
  using DialogBuilder<TSelf, TDialog>::DialogBuilder;
  // Uses the resident view.
  explicit ButtonDialogBuilder(DialogSetup<View> setup = {})
      : DialogBuilder<TSelf, TDialog>(ResidentView<View>(), std::move(setup)) {}

  TSelf& SetContent(typename View::Content content) { return this->Set(this->options->content, std::move(content)); }
  TSelf& SetNegativeButton(const std::string& text, std::function<void()> clicked = {}) {
    return this->Set(this->options->negative, {text, std::move(clicked)});
  }
  TSelf& SetNeutralButton(const std::string& text, std::function<void()> clicked = {}) {
    return this->Set(this->options->neutral, {text, std::move(clicked)});
  }
  TSelf& SetPositiveButton(const std::string& text, std::function<void()> clicked = {}) {
    return this->Set(this->options->positive, {text, std::move(clicked)});
  }
};

template <class TView>
class ButtonDialog : public CustomDialog<TView, ButtonOptions<TView>> {
 public:
  using ButtonDialog::CustomDialog::CustomDialog;

  // The result for AnswerOf(); none before a button was pressed.
  using Answer = BackKeyButton;
  const std::optional<Answer>& GivenAnswer() const { return answer; }

  class Builder : public ButtonDialogBuilder<Builder, ButtonDialog> {
   public:
    using ButtonDialogBuilder<Builder, ButtonDialog>::ButtonDialogBuilder;
  };

 private:
  void ViewCreated(TView& view) override {
    view.Show(this->options.content);
    Wire(view, BackKeyButton::Negative, this->options.negative);
    Wire(view, BackKeyButton::Neutral, this->options.neutral);
    Wire(view, BackKeyButton::Positive, this->options.positive);
  }
  void Wire(TView& view, BackKeyButton which, const DialogButton& button) {
    view.SetButton(which, button.text);
    if (!button.Active()) return;
    this->subscriptions << view.ObserveClick(which).Subscribe(
        [this, which, &button, sound = view.SoundOf(which)](auto) {
          this->RunAndClose([&] {
            answer = which;
            if (sound) Play(*sound);
            if (const auto clicked = button.clicked) clicked();
          });
        });
  }

  std::optional<Answer> answer;
};

}  // namespace ui
