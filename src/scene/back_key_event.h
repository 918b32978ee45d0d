// The device's back key. A press only calls the listener that was added last. When that is removed, the previous one is
// next. Without a listener the key does nothing.
//
//   scene.Subscriptions() << BackKeyEvent::RedirectTo(*back);

#pragma once

#include <functional>

#include "engine/rx/disposable.h"

namespace engine {
class Button;
}

namespace scene {

struct BackKeyEvent {
  using Action = std::function<void()>;

  static rx::Disposable PushEventListenerOnBackKeyClicked(Action action);
  // Clicks a button, but only while the player can use it. Ends with the button.
  static rx::Disposable RedirectTo(engine::Button& button);
  // Disables the key while the guard exists.
  static rx::Guard IgnoreClick() { return rx::Guard(PushEventListenerOnBackKeyClicked({})); }

  // Disables all listeners above, such as in a tutorial that the player mustn't leave by accident.
  static rx::Guard DisableUntilDisposed(Action instead = {});

  // The current number of listeners. It increases whenever something opens over the screen, such as a dialog.
  static size_t Count();

  static void Press();
  // Called for a click beside a dialog. It acts like the key, but does nothing while that is disabled.
  static void PressBeside();
};

// Starts to watch the key. A press counts when the key goes down, at the end of that frame.
rx::Disposable WatchBackKey();

}  // namespace scene
