/*
 * Keeps the listeners of the back key in two stacks that the whole process shares. A press goes to
 * the latest entry of `instead` if there is one, otherwise to the latest of `ordinary`. The
 * disposable from each push removes its entry again, so whoever holds it decides how long the
 * listener lasts.
 */
#include "scene/back_key_event.h"

#include "app/collections/weedable_stack.h"
#include "app/singleton.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"

namespace scene {
namespace {

constexpr int kMouseBack = 4;  // the side button; 3 is the right one

struct Listener {
  BackKeyEvent::Action action;
  void Dispose() {}
};

struct Listeners : app::Singleton<Listeners, app::Lifetime::Process> {
  app::WeedableStack<Listener> ordinary, instead;
};

rx::Disposable Push(app::WeedableStack<Listener>& stack, BackKeyEvent::Action action) {
  return stack.Push(std::make_shared<Listener>(Listener{std::move(action)}));
}

void PressLatest(const app::WeedableStack<Listener>& stack) {
  if (stack.Count() == 0) return;
  const auto listener = stack.Peek();  // it may remove itself
  // An empty action still takes the press, so nothing below it in the stack is called. IgnoreClick
  // relies on this.
  if (listener->action) listener->action();
}

}  // namespace

rx::Disposable BackKeyEvent::PushEventListenerOnBackKeyClicked(Action action) {
  return Push(Listeners::Instance().ordinary, std::move(action));
}

rx::Disposable BackKeyEvent::RedirectTo(engine::Button& button) {
  const auto click = [button = engine::Weak(button)] {
    if (button && button->IsUsable()) button->Click();
  };
  const auto handle = PushEventListenerOnBackKeyClicked(click);
  // The button and the caller share the handle, so the listener ends with whichever disposes it
  // first.
  button.Subscriptions() << handle;
  return handle;
}

rx::Guard BackKeyEvent::DisableUntilDisposed(Action instead) {
  return rx::Guard(Push(Listeners::Instance().instead, std::move(instead)));
}

size_t BackKeyEvent::Count() { return Listeners::Instance().ordinary.Count(); }

void BackKeyEvent::Press() {
  auto& [ordinary, instead] = Listeners::Instance();
  // With three ordinary listeners and one in `instead`, only the latter is called, even if its
  // action is empty.
  PressLatest(instead.Count() > 0 ? instead : ordinary);
}

void BackKeyEvent::PressBeside() {
  auto& [ordinary, instead] = Listeners::Instance();
  if (instead.Count() == 0) PressLatest(ordinary);
}

rx::Disposable WatchBackKey() {
  return engine::FrameLoop::Current().Every(engine::Phase::EndOfFrame, [] {
    const auto& input = engine::Input::Current();
    if (input.IsKeyDown(engine::Key::Back) || input.IsMouseButtonDown(kMouseBack)) BackKeyEvent::Press();
  });
}

}  // namespace scene
