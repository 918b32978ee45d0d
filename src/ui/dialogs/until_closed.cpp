/*
 * Waits for a dialog's disposal, and disposes the dialog itself if the wait ends early.
 */
#include "ui/dialogs/until_closed.h"

#include "ui/dialogs/base_dialog.h"
#include "ui/dialogs/show_on_window.h"

namespace ui {

engine::Task<> UntilClosed(std::shared_ptr<BaseDialog> dialog) {
  rx::CompositeDisposable shown;
  shown << Owned(dialog);
  co_await dialog->UntilDisposed();
}

}  // namespace ui
