#include "ui/dialogs/show_on_window.h"

#include "scene/back_key/back_key_event.h"
#include "scene/window/window.h"
#include "ui/dialogs/base_dialog.h"

namespace ui {

void RequestOnWindow(const std::shared_ptr<BaseDialog>& dialog) { scene::Window::Instance().RequestDialog(dialog); }

void EndWithScene(const std::shared_ptr<BaseDialog>& dialog) { scene::Window::Instance().AddDisposable(Owned(dialog)); }

rx::Disposable Owned(const std::shared_ptr<BaseDialog>& dialog) {
  return rx::Disposable([weak = std::weak_ptr(dialog)] {
    if (const auto ending = weak.lock()) ending->Dispose();
  });
}

rx::Disposable EndTogether(const OpenedDialogs& opened) {
  return rx::Disposable([opened] {
    for (const auto& dialog : std::exchange(*opened, {})) dialog.Dispose();
  });
}

rx::Disposable PressByBackKey(engine::Button& button) { return scene::BackKeyEvent::RedirectTo(button); }

rx::Disposable AssignBackKey(IDialogView& view, BackKeyButton button) {
  return button == BackKeyButton::Ignore ? scene::BackKeyEvent::IgnoreClick() : view.SetBackKey(button);
}

}  // namespace ui
