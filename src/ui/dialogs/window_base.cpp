/*
 * Takes a window from its enter animation to its destruction. The exit button, the back key and
 * Close all go through Exit, and `exited` reports its end to everyone who waits.
 */
#include "ui/dialogs/window_base.h"

#include "engine/task/waits.h"
#include "scene/back_key_event.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {

using engine::Task;

WindowBase::WindowBase() = default;
WindowBase::~WindowBase() = default;

void WindowBase::Created() {
  if (buttonToExit) subscriptions << buttonToExit->ObserveClick().Subscribe([this](auto) { Exit().Forget(); });
  if (tweenInvoker) tweenInvoker->PlayAnimationForEnter().Forget();
}

Task<> WindowBase::Exit() {
  // Later calls join the exit under way instead of starting a second animation.
  if (!exiting) exiting = PlayExit();
  return engine::EndOf(ObserveExited());
}

Task<> WindowBase::PlayExit() {
  if (tweenInvoker) co_await tweenInvoker->PlayAnimationForExit();
  TellExited();
}

Task<> WindowBase::Close() {
  // Taken before the wait, as the window may be destroyed during Exit and its members can't be
  // read afterwards.
  const auto gone = ObserveDestroyed();
  const engine::Weak<engine::SceneObject> object = root;
  co_await Exit();
  if (object) object->Destroy();
  co_await engine::EndOf(gone);
}

void WindowBase::TellExited() {
  exited.OnNext({});
  exited.OnCompleted();
}

// Releases those waiting for Exit if the window goes before its animation ends.
void WindowBase::Destroyed() { TellExited(); }

rx::Disposable WindowBase::SetBackKey(BackKeyButton button) {
  if (button != BackKeyButton::Assign) return rx::Disposable();
  return scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([this] { Exit().Forget(); });
}

}  // namespace ui
