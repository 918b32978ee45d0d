// Dialogs that only show something:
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

}  // namespace ui
