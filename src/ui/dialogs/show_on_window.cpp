#include "ui/dialogs/show_on_window.h"

#include "scene/back_key_event.h"
#include "scene/window/window.h"
#include "ui/dialogs/base_dialog.h"

namespace ui {

void RequestOnWindow(const std::shared_ptr<BaseDialog>& dialog) {
  auto& window = scene::Window::Instance();
  // During a soft reset, dispose it so that nobody waits for an answer.
  if (!window.IsEnabled()) return dialog->Dispose();
  window.RequestDialog(dialog);
  if (!dialog->IsKeptAcrossScenes()) window.AddDisposable(Owned(dialog));
}

rx::Disposable Owned(const std::shared_ptr<BaseDialog>& dialog) {
  const rx::Disposable handle([weak = std::weak_ptr(dialog)] {
    if (const auto ending = weak.lock()) ending->Dispose();
  });
  dialog->Subscriptions() << handle;  // marks the handle as disposed when the dialog ends
  return handle;
}

rx::Disposable PressByBackKey(engine::Button& button) { return scene::BackKeyEvent::RedirectTo(button); }

rx::Disposable AssignBackKey(IDialogView& view, BackKeyButton button) {
  if (button == BackKeyButton::Ignore) return scene::BackKeyEvent::IgnoreClick();
  return view.SetBackKey(button);
}

}  // namespace ui
