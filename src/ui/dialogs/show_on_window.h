// Where dialogs are shown: on the layers that lie over every screen.

#pragma once

#include <memory>

#include "engine/rx/disposable.h"
#include "ui/dialogs/dialog_view.h"

namespace ui {

class BaseDialog;

// The dialog is removed when the scene changes, unless its builder said KeepAcrossScenes().
void RequestOnWindow(const std::shared_ptr<BaseDialog>& dialog);

template <class TDialog>
std::shared_ptr<TDialog> ShowOnWindow(std::shared_ptr<TDialog> dialog) {
  RequestOnWindow(dialog);
  return dialog;
}

// Ends a dialog together with others: `subscriptions << Owned(dialog)`.
rx::Disposable Owned(const std::shared_ptr<BaseDialog>& dialog);

// What the back key does while a dialog with this view is on top.
rx::Disposable AssignBackKey(IDialogView& view, BackKeyButton button);

}  // namespace ui
