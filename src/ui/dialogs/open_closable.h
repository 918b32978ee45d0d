// Dialogs that need no builder. Some only show something:
//
//   class RateView : public ui::InformationDialogView { … };
//
//   ui::OpenClosable<RateView>([=](RateView& view) { view.Show(rates); });

#pragma once

#include "ui/dialogs/closable_dialog.h"
#include "ui/resident_view.h"

namespace ui {

// Its close button closes it.
class InformationDialogView : public ClosableDialogView<> {
 protected:
  void Created() override {
    subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  }
};

// Shows a fresh copy of the class's resident view. Disposing the result closes it early.
template <class TView>
rx::Disposable OpenClosable(DialogSetup<TView> setup) {
  typename ClosableDialog<TView>::Builder builder(ResidentView<TView>(), std::move(setup));
  return Owned(builder.SetSpawner(NoObjectPooling).BuildOnWindow());
}

// For a view whose result is an std::optional, empty from its close button. `onChosen` gets only real choices.
template <class TView>
using OnChosen = std::function<void(const typename TView::Result::value_type&)>;

template <class TView>
typename ClosableDialog<TView>::Builder BuildChoice(DialogSetup<TView> setup, OnChosen<TView> onChosen) {
  typename ClosableDialog<TView>::Builder builder(ResidentView<TView>(), std::move(setup));
  return builder.SetSpawner(NoObjectPooling).SetButtonAction([onChosen = std::move(onChosen)](const auto& result) {
    if (result) onChosen(*result);
  });
}

template <class TView>
rx::Disposable OpenChoice(DialogSetup<TView> setup, OnChosen<TView> onChosen) {
  return Owned(BuildChoice<TView>(std::move(setup), std::move(onChosen)).BuildOnWindow());
}

}  // namespace ui
