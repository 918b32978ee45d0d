// Dialogs that a task opens and waits for, each with a fresh copy of its class's resident view:
//
//   const uint32_t count = co_await ui::AskClosable<CountView>([=](auto& view) { view.Setup(item); });
//   co_await ui::ShowClosable<RateView>([=](auto& view) { view.Show(rates); });

#pragma once

#include "ui/dialogs/closable_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace ui {

// Ends when the dialog has closed, however that came about.
template <class TView>
engine::Task<> ShowClosable(DialogSetup<TView> setup) {
  typename ClosableDialog<TView>::Builder builder(ResidentView<TView>(), std::move(setup));
  return UntilClosed(builder.SetSpawner(NoObjectPooling).BuildOnWindow());
}

// Gives the view's result. Throws Cancelled if the dialog was removed without one.
template <class TView>
auto AskClosable(DialogSetup<TView> setup) {
  typename ClosableDialog<TView>::Builder builder(ResidentView<TView>(), std::move(setup));
  return AnswerOf(builder.SetSpawner(NoObjectPooling).BuildOnWindow());
}

}  // namespace ui
