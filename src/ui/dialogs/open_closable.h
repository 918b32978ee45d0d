// Opens dialogs without a builder, using a copy of the class's resident view. For a dialog that only shows something:
//
//   class RateView : public ui::InformationDialogView { … };
//
//   ui::OpenClosable<RateView>([=](RateView& view) { view.Show(rates); });
//
// For tasks that wait for the dialog:
//
//   co_await ui::ShowClosable<RateView>([=](auto& view) { view.Show(rates); });
//   const uint32_t count = co_await ui::AskClosable<CountView>([=](auto& view) { view.Setup(item); });

#pragma once

#include "ui/dialogs/closable_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace ui {

// A view without a result, which its close button closes.
class InformationDialogView : public ClosableDialogView<> {
 protected:
  void Created() override {
    subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  }
};

template <class TView>
typename ClosableDialog<TView>::Builder BuildClosable(DialogSetup<TView> setup) {
  typename ClosableDialog<TView>::Builder builder(ResidentView<TView>(), std::move(setup));
  return builder.SetSpawner(NoObjectPooling);
}

// Disposing the result closes the dialog early.
template <class TView>
rx::Disposable OpenClosable(DialogSetup<TView> setup) {
  return Owned(BuildClosable<TView>(std::move(setup)).BuildOnWindow());
}

// Completes when the dialog has closed for any reason.
template <class TView>
engine::Task<> ShowClosable(DialogSetup<TView> setup) {
  return UntilClosed(BuildClosable<TView>(std::move(setup)).BuildOnWindow());
}

// Returns the view's result. Throws Cancelled if the dialog was removed without one.
template <class TView>
auto AskClosable(DialogSetup<TView> setup) {
  return AnswerOf(BuildClosable<TView>(std::move(setup)).BuildOnWindow());
}

// For views with an optional result, which is empty if the player closes the dialog. `onChosen` receives only selected
// values.
template <class TView>
using OnChosen = std::function<void(const typename TView::Result::value_type&)>;

template <class TView>
typename ClosableDialog<TView>::Builder BuildChoice(DialogSetup<TView> setup, OnChosen<TView> onChosen) {
  return BuildClosable<TView>(std::move(setup)).SetButtonAction([onChosen = std::move(onChosen)](const auto& result) {
    if (result) onChosen(*result);
  });
}

template <class TView>
rx::Disposable OpenChoice(DialogSetup<TView> setup, OnChosen<TView> onChosen) {
  return Owned(BuildChoice<TView>(std::move(setup), std::move(onChosen)).BuildOnWindow());
}

}  // namespace ui
