// Shows dialogs on the layers above all screens.

#pragma once

#include <memory>

#include "engine/rx/disposable.h"
#include "ui/dialogs/dialog_view.h"

namespace ui {

class BaseDialog;

// The dialog is removed when the scene changes, unless its builder called KeepAcrossScenes().
void RequestOnWindow(const std::shared_ptr<BaseDialog>& dialog);

template <class TDialog>
std::shared_ptr<TDialog> ShowOnWindow(std::shared_ptr<TDialog> dialog) {
  RequestOnWindow(dialog);
  return dialog;
}

// Returns a handle that removes the dialog: `subscriptions << Owned(dialog)`.
rx::Disposable Owned(const std::shared_ptr<BaseDialog>& dialog);

// Sets the action of the back key while a dialog with this view is on top.
rx::Disposable AssignBackKey(IDialogView& view, BackKeyButton button);

}  // namespace ui
