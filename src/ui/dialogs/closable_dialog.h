// Dialogs that close as soon as their view has a result, as nearly all do:
//
//   class RankView : public ui::ClosableDialogView<uint32_t> { … SendResult(rank) … };
//
//   ui::ClosableDialog<RankView>::Builder(*rankView, [=](RankView& view) { view.Show(ranks); })
//       .SetButtonAction([=](uint32_t rank) { Choose(rank); })
//       .BuildOnWindow();

#pragma once

#include "engine/ui/button.h"
#include "ui/dialogs/custom_dialog.h"

namespace ui {

template <class TR>
class IClosableDialogView : public IDialogView {
 public:
  using Result = TR;
  virtual rx::Observable<TR> ObserveClose() = 0;
};

// Subclasses define the result of the close button.
template <class TR = rx::Unit>
class ClosableDialogView : public engine::Component, public IClosableDialogView<TR> {
 public:
  rx::Observable<TR> ObserveClose() override { return results; }
  // The back key always presses the close button.
  rx::Disposable SetBackKey(BackKeyButton) override { return PressByBackKey(*closeButton); }

 protected:
  rx::Observable<rx::Unit> ObserveCloseClicked() const { return closeButton->ObserveClick(); }
  void SendResult(const TR& result = {}) { results.OnNext(result); }
  void SetActiveCloseButton(bool isActive) { closeButton->Object().SetActive(isActive); }

 private:
  engine::Ref<engine::Button> closeButton{this, "closeButton"};
  rx::Subject<TR> results;
};

template <class TView>
struct ClosableOptions : ViewOptions<TView> {
  std::function<void(const typename TView::Result&)> action;
};

template <class TView>
class ClosableDialog : public CustomDialog<TView, ClosableOptions<TView>> {
 public:
  using Result = typename TView::Result;
  using ClosableDialog::CustomDialog::CustomDialog;

  // The result for AnswerOf(); none before a button was pressed.
  using Answer = Result;
  const std::optional<Answer>& GivenAnswer() const { return answer; }

  class Builder : public DialogBuilder<Builder, ClosableDialog> {
   public:
    using DialogBuilder<Builder, ClosableDialog>::DialogBuilder;
    // The action receives the result before the dialog closes.
    Builder& SetButtonAction(std::function<void(const Result&)> action) {
      return this->Set(this->options->action, std::move(action));
    }
  };

 private:
  void ViewCreated(TView& view) override {
    this->subscriptions << view.ObserveClose().Subscribe([this](const Result& result) {
      this->RunAndClose([this, action = this->options.action, &result] {
        answer.emplace(result);
        if (action) action(result);
      });
    });
  }

  std::optional<Answer> answer;
};

}  // namespace ui
