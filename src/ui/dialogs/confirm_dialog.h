// Dialogs with a cancel button and one that confirms the view's value, such as a selected quantity.

#pragma once

#include "engine/ui/button.h"
#include "ui/dialogs/custom_dialog.h"

namespace ui {

template <class TR>
class IConfirmDialogView : public IDialogView {
 public:
  using Result = TR;
  virtual rx::Observable<rx::Unit> ObserveNegative() = 0;
  virtual rx::Observable<TR> ObservePositive() = 0;
};

// Subclasses send the result when the positive button is clicked.
template <class TR = rx::Unit>
class ConfirmDialogView : public engine::Component, public IConfirmDialogView<TR> {
 public:
  rx::Observable<rx::Unit> ObserveNegative() override { return negativeButton->ObserveClick(); }
  rx::Observable<TR> ObservePositive() override { return results; }
  // The back key always presses the negative button.
  rx::Disposable SetBackKey(BackKeyButton) override { return PressByBackKey(*negativeButton); }

 protected:
  rx::Observable<rx::Unit> ObservePositiveClicked() const { return positiveButton->ObserveClick(); }
  void SendResult(const TR& result = {}) { results.OnNext(result); }

 private:
  engine::Ref<engine::Button> negativeButton{this, "negativeButton"};
  engine::Ref<engine::Button> positiveButton{this, "positiveButton"};
  rx::Subject<TR> results;
};

template <class TView>
struct ConfirmOptions : ViewOptions<TView> {
  std::function<void()> negativeAction;
  std::function<void(const typename TView::Result&)> positiveAction;
};

template <class TView>
class ConfirmDialog : public CustomDialog<TView, ConfirmOptions<TView>> {
 public:
  using Result = typename TView::Result;
  using ConfirmDialog::CustomDialog::CustomDialog;

  // The result for AnswerOf(); none before a button was pressed.
  using Answer = std::optional<Result>;
  const std::optional<Answer>& GivenAnswer() const { return answer; }

  // The actions run before the dialog closes.
  class Builder : public DialogBuilder<Builder, ConfirmDialog> {
   public:
    using DialogBuilder<Builder, ConfirmDialog>::DialogBuilder;
    Builder& SetNegativeButton(std::function<void()> action) {
      return this->Set(this->options->negativeAction, std::move(action));
    }
    Builder& SetPositiveButton(std::function<void(const Result&)> action) {
      return this->Set(this->options->positiveAction, std::move(action));
    }
  };

 private:
  void ViewCreated(TView& view) override {
    this->subscriptions << view.ObserveNegative().Subscribe([this](auto) {
      this->RunAndClose([this, action = this->options.negativeAction] {
        answer.emplace(std::nullopt);
        if (action) action();
      });
    });
    this->subscriptions << view.ObservePositive().Subscribe([this](const Result& result) {
      this->RunAndClose([this, action = this->options.positiveAction, &result] {
        answer.emplace(result);
        if (action) action(result);
      });
    });
  }

  std::optional<Answer> answer;
};

}  // namespace ui
