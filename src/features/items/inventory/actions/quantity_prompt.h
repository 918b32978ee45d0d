// A quantity dialog that stays open while the player is asked to confirm, so that they can choose again:
//
//   QuantityPrompt<SellQuantityDecideDialogView> prompt([=](auto& view) { view.Setup(…); });
//   while (const uint32_t quantity = co_await prompt.Next()) {
//     if (!co_await Confirm(quantity)) continue;
//     prompt.Close();
//     …
//   }

#pragma once

#include "engine/task/waits.h"
#include "ui/dialogs/open_closable.h"

namespace items {

// The view needs ObserveClickedExecButton(). Destroying the prompt removes the dialog.
template <class TView>
class QuantityPrompt {
 public:
  explicit QuantityPrompt(std::function<void(TView&)> setup) {
    const auto connect = [setup = std::move(setup), chosen = chosen](TView& view) {
      setup(view);
      view.Subscriptions() << view.ObserveClickedExecButton().Subscribe([chosen](uint32_t count) { *chosen = count; });
    };
    dialog = typename ui::ClosableDialog<TView>::Builder(ui::ResidentView<TView>(), connect)
                 .SetSpawner(ui::NoObjectPooling)
                 .BuildOnWindow();
    owner = ui::Owned(dialog);
  }

  // 0 when the dialog has closed.
  engine::Task<uint32_t> Next() {
    *chosen = 0;
    co_await engine::Until([this] { return *chosen != 0 || dialog->IsDisposed(); });
    co_return *chosen;
  }

  void Close() { dialog->Close(); }

 private:
  const std::shared_ptr<uint32_t> chosen = std::make_shared<uint32_t>();
  std::shared_ptr<ui::BaseDialog> dialog;
  rx::SerialDisposable owner;
};

}  // namespace items
